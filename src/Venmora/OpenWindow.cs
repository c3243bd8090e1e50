using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Venmora;

/// <summary>Whoever starts the program a second time means the window that is open already: it comes forward.</summary>
sealed partial class OpenWindow : IDisposable
{
    readonly CancellationTokenSource ended = new();

    public OpenWindow(string folder, Action show) => _ = Listen(NameOf(folder), show);

    async Task Listen(string name, Action show)
    {
        try
        {
            while (true)
            {
                using var pipe = new NamedPipeServerStream(
                    name,
                    PipeDirection.In,
                    1,
                    PipeTransmissionMode.Byte,
                    PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly
                );
                try
                {
                    await pipe.WaitForConnectionAsync(ended.Token);
                }
                // Windows says so of a caller who has gone again already.
                catch (IOException)
                {
                    await Task.Delay(100, ended.Token);
                }
                show();
            }
        }
        catch (OperationCanceledException) { }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A second start will not show this window: {error.Message}");
        }
    }

    /// <summary>Whether a program that uses this data folder has answered.</summary>
    public static bool Show(string folder)
    {
        try
        {
            // Only who was started last may put a window in front, or say who may.
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(-1);
            using var pipe = new NamedPipeClientStream(".", NameOf(folder), PipeDirection.Out, PipeOptions.CurrentUserOnly);
            pipe.Connect(50);
            return true;
        }
        catch (Exception error) when (error is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    static string NameOf(string folder) =>
        "venmora-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))))[..16];

    [DllImport("user32")]
    static extern int AllowSetForegroundWindow(int process);

    public void Dispose() => ended.Cancel();
}

sealed class OpenAlready : Exception;
