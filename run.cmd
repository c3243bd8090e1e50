@echo off
rem Builds Venmora and starts it. Everything after "run" goes to the program; "run --help" lists its options.
setlocal
cd /d "%~dp0"
dotnet --list-sdks 2>nul | findstr /b "10." >nul || (echo The .NET 10 SDK is missing: see https://dotnet.microsoft.com/download & exit /b 1)
dotnet run --project src\Venmora -c Release -- %*
