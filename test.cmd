@echo off
rem Runs all tests; "test pictures" writes a picture of every screen into the folder "pictures", "test show NAME" opens one.
setlocal
cd /d "%~dp0"
dotnet --list-sdks 2>nul | findstr /b "10." >nul || (echo The .NET 10 SDK is missing: see https://dotnet.microsoft.com/download & exit /b 1)
if "%1"=="pictures" (dotnet run --project tests\Pictures -c Release -- %2 %3 %4 %5 & exit /b)
if "%1"=="show" (dotnet watch --project tests\Pictures run -- %* & exit /b)
dotnet test Venmora.slnx -c Release %*
