using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Venmora;

/// <summary>Whoever starts the program a second time means the window that is open already: it comes forward.</summary>
sealed partial class OpenWindow : IDisposable
{
    /// <summary>Milliseconds for a window that is busy.</summary>
    const int MostWait = 5000;

    readonly CancellationTokenSource ended = new();

    /// <param name="show">Ends when the user has the window before him.</param>
    public OpenWindow(string folder, Func<Task> show) => _ = Listen(NameOf(folder), show);

    async Task Listen(string name, Func<Task> show)
    {
        try
        {
            while (true)
            {
                using var pipe = new NamedPipeServerStream(
                    name,
                    PipeDirection.Out,
                    1,
                    PipeTransmissionMode.Byte,
                    PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly
                );
                try
                {
                    await pipe.WaitForConnectionAsync(ended.Token);
                    await show().WaitAsync(ended.Token);
                    await pipe.WriteAsync(new byte[1], ended.Token);
                }
                // The caller has gone again already.
                catch (IOException)
                {
                    await Task.Delay(100, ended.Token);
                }
            }
        }
        catch (OperationCanceledException) { }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A second start will not show this window: {error.Message}");
        }
    }

    /// <summary>Whether a program that uses this data folder has shown its window. One that is ending does not.</summary>
    public static bool Show(string folder)
    {
        try
        {
            // Only who was started last may put a window in front, or say who may.
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(-1);
            using var pipe = new NamedPipeClientStream(
                ".",
                NameOf(folder),
                PipeDirection.In,
                PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly
            );
            pipe.Connect(50);
            using var patience = new CancellationTokenSource(MostWait);
            return pipe.ReadAsync(new byte[1], patience.Token).AsTask().GetAwaiter().GetResult() > 0;
        }
        catch (Exception error) when (error is TimeoutException or IOException or UnauthorizedAccessException or OperationCanceledException)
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
