# Tells the state of a file's code signature and who signed it, as JSON.
param([Parameter(Mandatory = $true)][string]$Path)
$ErrorActionPreference = 'Stop'
$signature = Get-AuthenticodeSignature -LiteralPath $Path
$publisher = ''
if ($signature.SignerCertificate) {
  $nameType = [System.Security.Cryptography.X509Certificates.X509NameType]::SimpleName
  $publisher = $signature.SignerCertificate.GetNameInfo($nameType, $false)
}
@{ status = $signature.Status.ToString(); publisher = $publisher } | ConvertTo-Json -Compress
