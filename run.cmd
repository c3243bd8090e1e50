@echo off
rem Builds Venmora and starts it. Everything after "run" goes to the program; "run --help" lists its options.
setlocal
cd /d "%~dp0"
dotnet --list-sdks 2>nul | findstr /b "10." >nul || (echo The .NET 10 SDK is missing: see https://dotnet.microsoft.com/download & exit /b 1)
rem Compiled for this machine, or every screen would wait for the compiler when it is first opened. That compiler is a package which not every source has.
set "publish=dotnet publish src\Venmora -c Release -v quiet -nologo --property WarningLevel=0 --property PublishReadyToRun="
%publish%true >nul 2>&1
if errorlevel 1 %publish%false
if errorlevel 1 exit /b 1
for /d %%f in (src\Venmora\bin\Release\net10.0\*) do if exist "%%f\publish\Venmora.dll" set "built=%%f\publish\Venmora.dll"
dotnet "%built%" %*
