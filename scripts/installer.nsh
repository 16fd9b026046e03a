; Parts of the installer and the uninstaller for Windows.

; Lets sandboxed processes read the program's folder. Where another program has left an entry in the
; permissions of the user's folder, the application would end without a word.
!macro customInstall
  nsExec::Exec `"$SYSDIR\icacls.exe" "$INSTDIR" /grant "*S-1-15-2-2:(OI)(CI)(RX)"`
  Pop $0
!macroend

; Removes what the application keeps outside its own folder.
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
