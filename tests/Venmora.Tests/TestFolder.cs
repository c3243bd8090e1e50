namespace Venmora.Tests;

static class TestFolder
{
    /// <summary>What was still on its way may be read or put there in between.</summary>
    public static void Remove(string folder)
    {
        for (var tries = 0; Directory.Exists(folder); tries++)
        {
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (IOException) when (tries < 50)
            {
                Thread.Sleep(20);
            }
        }
        PlainDevice.Reset();
    }
}
