/*
 * Checks what a second start learns from OpenWindow.Show: false while no window holds the folder,
 * true once the window's own task has completed, and false when the window is disposed before
 * that.
 */
namespace Venmora.Tests.Shell;

public sealed class OpenWindowTests
{
    [Fact]
    public async Task A_second_start_leaves_only_when_the_user_has_the_window_before_him()
    {
        var folder = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}");
        Assert.False(OpenWindow.Show(folder));
        var shown = new TaskCompletionSource();
        using (new OpenWindow(folder, () => shown.Task))
        {
            var asking = Task.Run(() => OpenWindow.Show(folder));
            // Gives the request time to get under way, so that it is seen waiting.
            await Task.Delay(100);
            Assert.False(asking.IsCompleted);
            shown.SetResult();
            Assert.True(await asking);
        }
        // This one ends before it comes forward.
        var ending = new OpenWindow(folder, () => new TaskCompletionSource().Task);
        var second = Task.Run(() => OpenWindow.Show(folder));
        await Task.Delay(100);
        ending.Dispose();
        Assert.False(await second);
    }
}
