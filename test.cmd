@echo off
rem Runs all tests; "test pictures" writes a picture of every screen into the folder "pictures".
setlocal
cd /d "%~dp0"
dotnet --list-sdks 2>nul | findstr /b "10." >nul || (echo The .NET 10 SDK is missing: see https://dotnet.microsoft.com/download & exit /b 1)
if "%1"=="pictures" (dotnet run --project tests\Pictures -c Release -- pictures & exit /b)
dotnet test Venmora.slnx -c Release %*
