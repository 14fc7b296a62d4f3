import { marker } from '../../shared/translation/marker';
import type { WizardHelp } from '../setup-wizard/setup-wizard';

const client = '/opt/oracle/instantclient_XX_X';

export const oracleHelp: WizardHelp = {
  title: marker('Oracle configuration help'),
  steps: [
    [
      {
        text: marker('Please download a recent version of the following packages from here'),
        link: 'https://www.oracle.com/database/technologies/instant-client/linux-x86-64-downloads.html',
        items: ['instantclient-basic', 'instantclient-sdk', 'instantclient-sqlplus', 'instantclient-tools'],
      },
    ],
    [
      {
        text: marker('Extract files'),
        code: ['sdk', 'basic', 'sqlplus', 'tools']
          .map((name) => `unzip instantclient-${name}-linux.x64-XXXXXXdbru.zip`)
          .join('\n'),
      },
    ],
    [
      {
        text: marker('Install'),
        code: `mkdir -p /opt/oracle/
mv instantclient_XX_X /opt/oracle/
echo "${client}" > /etc/ld.so.conf.d/oracle-instantclient.conf
ldconfig
mkdir -p ${client}/network/admin
copy tnsnames.ora into this folder.`,
      },
    ],
    [
      { text: marker('Environment Variables') },
      {
        text: marker('Add the following to {0}'),
        place: '/etc/environment',
        code: `TNS_ADMIN="${client}/network/admin"
ORACLE_HOME="${client}"
LD_LIBRARY_PATH="${client}/lib"`,
      },
    ],
    [
      {
        text: marker('Create User within Database'),
        // The database refuses the placeholder: nobody ends up with a password that stands in a help text
        code: `CREATE USER nagios IDENTIFIED BY <YOUR OWN PASSWORD>;
GRANT CREATE SESSION TO nagios;
GRANT SELECT ANY DICTIONARY TO nagios;
GRANT SELECT ON V_$SYSSTAT TO nagios;
GRANT SELECT ON V_$INSTANCE TO nagios;
GRANT SELECT ON V_$LOG TO nagios;
GRANT SELECT ON SYS.DBA_DATA_FILES TO nagios;
GRANT SELECT ON SYS.DBA_FREE_SPACE TO nagios;
--
-- for Oracle 8.1.7
GRANT SELECT ON sys.dba_tablespaces TO nagios;
GRANT SELECT ON dba_temp_files TO nagios;
GRANT SELECT ON sys.v_$Temp_extent_pool TO nagios;
GRANT SELECT ON sys.v_$TEMP_SPACE_HEADER TO nagios;
GRANT SELECT ON sys.v_$session TO nagios;`,
      },
    ],
  ],
};
