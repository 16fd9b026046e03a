; Part of the uninstaller for Windows: removes what the application keeps outside its own folder.
!macro customUnInstall
  ; An update runs the uninstaller of the old version too.
  ${ifNot} ${isUpdated}
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "${APP_ID}"
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Explorer\StartupApproved\Run" "${APP_ID}"
    DeleteRegKey HKCU "Software\Classes\qem"
    RMDir /r "$LOCALAPPDATA\Programs\qem-cli"
    ; PowerShell, because the installer's own strings would cut off a long search path.
    nsExec::Exec `powershell.exe -NoProfile -Command "$$ErrorActionPreference = 'Stop'; \
      $$key = [Microsoft.Win32.Registry]::CurrentUser.OpenSubKey('Environment', $$true); \
      $$path = $$key.GetValue('Path', '', 'DoNotExpandEnvironmentNames').Split(';'); \
      $$path = $$path -ne ($$env:LOCALAPPDATA + '\Programs\qem-cli'); \
      $$key.SetValue('Path', ($$path -join ';'), $$key.GetValueKind('Path'))"`
    Pop $0
  ${endIf}
!macroend
