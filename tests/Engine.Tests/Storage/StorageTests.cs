/*
 * Checks stored values, file writes, names from outside and protected secrets on a real disk. Each
 * test has a temporary folder of its own: xUnit builds the class before it and calls Dispose after
 * it, and In gives a path inside. Where data has to last, a second object opens the same path, so
 * that it must come from the file and not from memory.
 */
namespace Engine.Tests.Storage;

public sealed class StorageTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("storage").FullName;

    /// <summary>
    /// Whatever a test opened has to be closed by now, since Windows does not delete files in use.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    string In(string name) => Path.Combine(folder, name);

    [Fact]
    public void Values_survive_and_keep_their_kind()
    {
        // A block of its own, so that the values are disposed, and with that written, before the
        // same file is opened again below.
        using (var values = new KeyValues(In("values.json")))
        {
            values.Set("Light3", 1);
            values.Set("speed", 2f);
            // Looks like a date, but must come back as the same text, letter for letter.
            values.Set("Cookie", "2026-01-02T03:04:05Z");
            values.Set("gone", "x");
            values.Delete("gone");
        }
        using var again = new KeyValues(In("values.json"));
        Assert.Equal(1, again.GetInt("Light3"));
        Assert.Equal(2f, again.GetFloat("speed"));
        Assert.Equal("2026-01-02T03:04:05Z", again.GetText("Cookie"));
        // The value is there, but as a float; asked for as an int it gives the fallback of 7.
        Assert.Equal(7, again.GetInt("speed", 7));
        Assert.False(again.Has("gone"));
    }

    [Fact]
    public void Values_reach_the_file_by_themselves_and_a_damaged_file_is_put_aside()
    {
        // Cut off before its closing brace. Opening it must not throw: the values start empty and
        // the old text is kept as ".broken".
        File.WriteAllText(In("values.json"), "{ \"a\": 1");
        using var values = new KeyValues(In("values.json"));
        Assert.Equal(0, values.GetInt("a"));
        Assert.True(File.Exists(In("values.json.broken")));
        values.Set("b", 5);
        // The values are not disposed yet, so the write has to come by itself. ReadText gives null
        // while there is no file, and the minute is only an upper limit.
        Assert.True(SpinWait.SpinUntil(() => Files.ReadText(In("values.json"))?.Contains("\"b\": 5") == true, 60_000));
    }

    [Fact]
    public void A_failed_write_leaves_the_old_file_and_nothing_beside_it()
    {
        // A folder stands where the file should go, so this write must fail. The root is looked at
        // afterwards to see that no partly written file stayed behind.
        Directory.CreateDirectory(In("taken"));
        Assert.ThrowsAny<Exception>(() => Files.WriteText(In("taken"), "x"));
        Files.WriteText(In("new/folder/file.txt"), "ö");
        Files.WriteText(In("new/folder/file.txt"), "ş");
        Assert.Equal("ş", Files.ReadText(In("new/folder/file.txt")));
        // Neither of the two writes, of which the second replaced the first, may leave a helper
        // file beside the result.
        Assert.Single(Directory.GetFiles(In("new/folder")));
        Assert.Empty(Directory.GetFiles(folder));
        Assert.Null(Files.ReadBytes(In("missing/file")));
    }

    [Fact]
    public void Files_that_belong_together_are_replaced_all_or_none()
    {
        Files.WriteTogether((In("a"), With('1')), (In("b"), With('1')));
        // Fails because "a" is a file and cannot be a folder as well; the next call fails because
        // its writer throws. In both, "a" comes first and would already hold "2" if files were
        // replaced one after the other.
        Assert.ThrowsAny<Exception>(() => Files.WriteTogether((In("a"), With('2')), (In("a/no folder"), With('2'))));
        Assert.ThrowsAny<Exception>(() => Files.WriteTogether((In("a"), With('2')), (In("b"), _ => throw new IOException())));
        Assert.Equal(("1", "1"), (Files.ReadText(In("a")), Files.ReadText(In("b"))));
        Assert.Equal(2, Directory.GetFiles(folder).Length);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(In("a")));

        static Action<Stream> With(char text) => file => file.WriteByte((byte)text);
    }

    [Fact]
    public void A_start_removes_what_a_killed_program_was_writing_and_nothing_else()
    {
        // The name with a Guid in it is the kind that a start clears away. The plain ".part"
        // beside it belongs to somebody else and has to stay.
        File.WriteAllText(In($"preferences.txt.{Guid.NewGuid():N}.part"), "");
        File.WriteAllText(In("download.zip.part"), "");
        // Made only for what its constructor does, which is the cleaning.
        _ = new DataFolder(folder);
        Assert.Equal([In("download.zip.part")], Directory.GetFiles(folder));
    }

    [Fact]
    public async Task A_file_that_another_program_holds_for_a_moment_is_waited_for()
    {
        File.WriteAllText(In("held"), "x");
        string? read = null;
        // The reader gives up after half a second, which a busy machine may need for less than this: then it is tried again.
        for (var tries = 1; read is null; tries++)
        {
            using var begun = new ManualResetEventSlim();
            var other = new FileStream(In("held"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            var reading = Task.Run(() =>
            {
                begun.Set();
                return Files.ReadText(In("held"));
            });
            // Makes sure that the reader is running before the 30 milliseconds begin; otherwise
            // the file might be released before anyone asks for it.
            begun.Wait();
            Thread.Sleep(30);
            other.Dispose();
            try
            {
                read = await reading;
            }
            catch (IOException) when (tries < 20) { }
        }
        Assert.Equal("x", read);
    }

    [Theory]
    [InlineData("Meşe Doğal 12.jpg", true)]
    [InlineData("../../etc/passwd", false)]
    [InlineData("..\\x", false)]
    [InlineData("..", false)]
    [InlineData("", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("C:x", false)]
    [InlineData("a\0b", false)]
    [InlineData("nul.txt", false)]
    [InlineData("end.", false)]
    public void Names_from_outside_stay_in_their_folder(string name, bool kept)
    {
        // A harmless name is kept as it is. Any other is changed into one that lies directly in
        // the folder, which the full path shows once ".." is resolved, and writing to it proves
        // that the system takes it.
        var path = Files.Inside(folder, name);
        Assert.Equal(folder, Path.GetDirectoryName(Path.GetFullPath(path)));
        Assert.Equal(kept, Path.GetFileName(path) == name);
        Files.WriteText(path, "can be written");
    }

    [Fact]
    public void Different_names_never_become_the_same_file()
    {
        // The first four would be one if each forbidden sign simply became "_", and the last two
        // if long names were only cut, as they differ after 300 letters.
        string[] names = ["a/b", "a_b", "a:b", "a\\b", new string('x', 300) + "1.jpg", new string('x', 300) + "2.jpg"];
        Assert.Equal(names.Length, names.Select(name => Files.Inside(folder, name)).Distinct().Count());
    }

    [Fact]
    public void Secrets_are_readable_with_the_accounts_key_alone()
    {
        new Secrets(In("secrets"), new AccountCipher(In("key"))).Set("passw0rd", "şifre:1;2");
        Assert.DoesNotContain("şifre", File.ReadAllText(In("secrets")));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(In("key")));

        var again = new Secrets(In("secrets"), new AccountCipher(In("key")));
        Assert.Equal("şifre:1;2", again.Get("passw0rd"));
        // Another key file means another key. The answer is null, the same as for a secret that is
        // not there, and no error.
        Assert.Null(new Secrets(In("secrets"), new AccountCipher(In("other"))).Get("passw0rd"));
        again.Delete("passw0rd");
        Assert.Null(again.Get("passw0rd"));
    }

    [Fact]
    public void A_changed_or_foreign_text_reveals_nothing()
    {
        var cipher = new AccountCipher(In("key"));
        var text = cipher.Protect("x");
        // The same text is protected differently each time, so equal secrets cannot be told by
        // comparing.
        Assert.NotEqual(text, cipher.Protect("x"));
        Assert.Equal("x", cipher.Reveal(text));
        // Each is wrong in its own way, from a missing beginning to a genuine text whose last four
        // characters are replaced. All must give null instead of throwing.
        foreach (var bad in new[] { "x", "protected.", "protected.AAAA", "protected.?", text[..^4] + "AAA=" })
            Assert.Null(cipher.Reveal(bad));
    }
}
