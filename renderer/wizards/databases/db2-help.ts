import { marker } from '../../shared/translation/marker';
import type { WizardHelp } from '../setup-wizard/setup-wizard';

const client = '/opt/ibm/db2/VXX.X';

export const db2Help: WizardHelp = {
  title: marker('DB2 configuration help'),
  steps: [
    [
      {
        text: marker('Please download a recent version of the following packages from here'),
        link: 'https://www.ibm.com/support/pages/download-initial-version-115-clients-and-drivers',
        items: ['Runtime Client (rtcl)', 'Driver package (DS Driver)'],
      },
    ],
    [
      {
        text: marker('Add the following to {0}'),
        place: '/etc/environment',
        code: `LD_LIBRARY_PATH="${client}/lib64"
DB2DIR="${client}"
DB2_HOME="${client}"
DB2LIB="/var/lib/nagios/sqllib/lib"
DB2INSTANCE="nagios"`,
      },
    ],
    [
      {
        text: marker('Installation'),
        code: `tar xzf vXXXX_linuxx64_rtcl.tar.gz
cd rtcl
./db2_install
cd ..
tar xzf vXXXX_linuxx64_dsdriver.tar.gz
cd dsdriver
./installDSDriver
cp -r include ${client}/
${client}/instance/db2icrt -a server -u nagios nagios
source /etc/environment
apt-get install libdbi-perl libaio1
cpan DBD::DB2`,
      },
    ],
    [
      { text: marker('Create User within Database') },
      {
        text: marker(
          'To ensure, that Vantorix is able to query information from the database, you need to add a operationsystem user called "nagios" (with same group name).',
        ),
      },
      {
        text: marker('Maybe there is already a user {0}, wich is beeing used to monitore the operatingsystem.'),
        place: '"nagios"',
      },
      {
        text: marker('Afterwords you need to enable the monitoring switches:'),
        code: `db2 update dbm cfg using dft_mon_bufpool on
db2 update dbm cfg using dft_mon_lock on
db2 update dbm cfg using dft_mon_timestamp on`,
      },
      {
        text: marker(
          'The nagios user (resp. the nagios group) is going to get the needed privileges and after a restart of the database, everything is prepared.',
        ),
        code: `db2 update dbm cfg using sysmon_group nagios
db2 grant select,update on table SYSTOOLS.STMG_DBSIZE_INFO to user nagios
db2stop
db2start`,
      },
    ],
    [{ text: marker('Restart the DB2 server to apply the changes.'), code: 'db2stop\ndb2start' }],
  ],
};
