/*
 * Drives the static PreferenceStore against a real preferences.txt in a temporary folder.
 * Constructing a DataFolder on that folder is what points the store at it, which is why Open's
 * result is mostly dropped. xUnit builds a new instance for each test case, so the constructor and
 * Dispose give each case its own folder. Load puts a prepared text on disk and then opens it,
 * while Reload flushes first, so that what is read afterwards has to survive the trip through the
 * file.
 */
using Engine;
using Venmora.Backend;
using Venmora.SignInKit;

namespace Venmora.Tests.Backend;

public sealed class PreferenceStoreTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

    string FilePath => Path.Combine(folder, "preferences.txt");

    public PreferenceStoreTests() => Open();

    public void Dispose() => TestFolder.Remove(folder);

    DataFolder Open() => new(folder);

    /// <summary>
    /// The text must be on disk before Open, and no flush comes first, since it could write over
    /// the prepared text.
    /// </summary>
    void Load(string text)
    {
        File.WriteAllText(FilePath, text);
        Open();
    }

    void Reload()
    {
        PreferenceStore.Flush();
        Open();
    }

    [Fact]
    public void The_file_is_one_line_of_typed_entries()
    {
        PreferenceStore.SetString("Language", "TR");
        PreferenceStore.SetInt("CountryId", 231);
        PreferenceStore.SetBool("LanguageSelected", true);
        PreferenceStore.Flush();
        // Compares bytes rather than text, so a byte order mark or a closing line break would fail
        // here. The entries keep the order in which they were set.
        Assert.Equal(
            "Language : TR : System.String ; CountryId : 231 : System.Int32 ; LanguageSelected : True : System.Boolean"u8.ToArray(),
            File.ReadAllBytes(FilePath)
        );
    }

    /// <summary>
    /// The texts contain the separators, the escape sign and a line break. The entry "next" shows
    /// whether a badly escaped text swallows its neighbour.
    /// </summary>
    [Theory]
    [InlineData(@"C:\Belgeler; yedek")]
    [InlineData(@"\;\\:\")]
    [InlineData(" a ; b : c ")]
    [InlineData("")]
    [InlineData("satır\nsonu")]
    public void Any_text_survives_as_key_and_as_value(string text)
    {
        PreferenceStore.SetString(text, text);
        PreferenceStore.SetString("next", "x");
        Reload();
        Assert.Equal((text, "x"), (PreferenceStore.GetString(text), PreferenceStore.GetString("next")));
    }

    [Fact]
    public void A_number_saved_on_a_turkish_device_is_read_on_an_english_one()
    {
        // The file holds the decimal comma of the writing culture. Parsed plainly as en-US, "0,8"
        // would become 8, because the comma groups thousands there.
        using (new Culture("tr-TR"))
        {
            PreferenceStore.SetFloat("MoveSpeedSettings", 0.8f);
            PreferenceStore.SetLong("big", -5_000_000_000);
            PreferenceStore.Flush();
            Assert.Contains(": 0,8 :", File.ReadAllText(FilePath));
        }
        using var english = new Culture("en-US");
        // Opened again under the English culture, so that the values are read from the file and
        // not from memory. The long lies outside the range of Int32.
        Open();
        Assert.Equal((0.8f, -5_000_000_000), (PreferenceStore.GetFloat("MoveSpeedSettings"), PreferenceStore.GetLong("big")));
    }

    /// <summary>
    /// A value that does not fit its type is still readable as text, a surplus field is ignored,
    /// and of two entries with the same key the later one wins. An entry without a type gives null.
    /// </summary>
    [Theory]
    [InlineData("bad : çok : System.Int32", "çok")]
    [InlineData("bad : 1 : System.Double", "1")]
    [InlineData("bad : a : System.String : more", "a")]
    [InlineData("bad : 1 : System.Int32 ; bad : 2 : System.Int32", "2")]
    [InlineData("bad : a", null)]
    [InlineData(";", null)]
    public void A_damaged_entry_takes_no_other_with_it(string entry, string? readAs)
    {
        // The damaged entry stands between two good ones, so a loss on either side shows. The line
        // break at the end must not spoil the last type name.
        Load($"Language : TR : System.String ; {entry} ; CountryId : 231 : System.Int32\r\n");
        Assert.Equal(("TR", 231), (PreferenceStore.GetString("Language"), PreferenceStore.GetInt("CountryId")));
        Assert.Equal(readAs, PreferenceStore.GetString("bad"));
    }

    [Fact]
    public void A_cut_end_costs_the_last_entry_at_most()
    {
        const string whole = "Language : TR : System.String ; CountryId : 231 : System.Int32";
        // Begins at 29 characters, exactly the whole first entry, and ends one character short of
        // the full text, at "System.Int3".
        for (var length = whole.IndexOf(" ; ", StringComparison.Ordinal); length < whole.Length; length++)
        {
            Load(whole[..length]);
            Assert.Equal("TR", PreferenceStore.GetString("Language"));
        }
        Assert.True(File.Exists(FilePath + ".broken"));
    }

    [Fact]
    public void What_cannot_be_read_for_a_moment_is_never_written_over()
    {
        File.WriteAllText(
            FilePath,
            "Language : TR : System.String ; LocalProjectPath : /projeler : System.String ; CountryId : 231 : System.Int32 ; Email : e : System.String"
        );
        // FileShare.None makes other attempts to open the file fail for as long as this stream
        // lives.
        using (new FileStream(FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Open();
            Assert.Null(PreferenceStore.GetString("Language"));
            PreferenceStore.SetInt("CountryId", 1);
            PreferenceStore.DeleteKey("Email");
            // A default handed out while the file is unreadable must give way to the saved
            // "/projeler" later, unlike the explicit set and delete above it.
            Assert.Equal("/tmp", PreferenceStore.GetString("LocalProjectPath", "/tmp"));
            PreferenceStore.Flush();
        }
        Assert.Contains("CountryId : 231", File.ReadAllText(FilePath));
        // With the file free again, the flush has to combine both sides: CountryId becomes 1 and
        // Email goes, while the entries not touched meanwhile keep their saved values.
        Reload();
        Assert.Equal(
            ("TR", "/projeler", 1, false),
            (
                PreferenceStore.GetString("Language"),
                PreferenceStore.GetString("LocalProjectPath"),
                PreferenceStore.GetInt("CountryId"),
                PreferenceStore.HasKey("Email")
            )
        );
    }

    [Fact]
    public void Signing_out_ends_the_session_also_where_nothing_can_be_written()
    {
        PreferenceStore.SetString("Language", "TR");
        PreferenceStore.SetString("AccessToken", "abc");
        Reload();
        using (new FileStream(FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Open();
            PreferenceStore.DeleteKey("AccessToken");
            PreferenceStore.SetBool("RememberMe", false);
            PreferenceStore.Flush();
        }
        // Open and not Reload: the test asks for no further flush once the file is free, and the
        // deleted token must still stay away.
        Open();
        Assert.Equal(("TR", false), (PreferenceStore.GetString("Language"), PreferenceStore.HasKey("AccessToken")));
    }

    [Fact]
    public void Settings_and_product_codes_may_share_a_key()
    {
        PreferenceStore.SetString("K100", "cached");
        Assert.False(PreferenceStore.GetBool("K100"));
        // The text is no number, so the default 7 is returned, but it must not replace the stored
        // "cached", as the next line checks.
        Assert.Equal(7, PreferenceStore.GetInt("K100", 7));
        Assert.Equal("cached", PreferenceStore.GetString("K100"));
        // Setting another type replaces the entry under that key, and the number can then be read
        // as text, float or long.
        PreferenceStore.SetInt("K100", 5);
        Assert.Equal(("5", 5f, 5L), (PreferenceStore.GetString("K100"), PreferenceStore.GetFloat("K100"), PreferenceStore.GetLong("K100")));
    }

    /// <summary>
    /// A missing key read without a default leaves no trace, so the flush creates no file. Read
    /// with a default, it is stored and survives a reload.
    /// </summary>
    [Fact]
    public void Reading_adds_nothing_but_a_default_does()
    {
        Assert.Null(PreferenceStore.GetString("LocalProjectPath"));
        Assert.False(PreferenceStore.HasKey("LocalProjectPath"));
        PreferenceStore.Flush();
        Assert.False(File.Exists(FilePath));

        Assert.Equal(folder, PreferenceStore.GetString("LocalProjectPath", folder));
        Reload();
        Assert.Equal(folder, PreferenceStore.GetString("LocalProjectPath"));
    }

    /// <summary>
    /// Deleting the last key must still be written, as an empty file. Otherwise the entry from the
    /// first flush would come back.
    /// </summary>
    [Fact]
    public void Once_something_was_set_every_flush_writes()
    {
        PreferenceStore.SetInt("a", 1);
        PreferenceStore.Flush();
        PreferenceStore.DeleteKey("a");
        PreferenceStore.Flush();
        Assert.Equal("", File.ReadAllText(FilePath));
    }

    [Fact]
    public void Credentials_are_enciphered_in_the_file_and_old_clear_ones_are_read()
    {
        Load("LastLoginUserPassword : gizli\\:şifre : System.String ; AccessToken : abc-def : System.String");
        Assert.Equal("gizli:şifre", PreferenceStore.GetString("LastLoginUserPassword"));
        // Setting an unrelated key before the flush shows that the credentials are enciphered
        // without having been set again themselves.
        PreferenceStore.SetString("Language", "TR");
        Reload();
        var stored = File.ReadAllText(FilePath);
        Assert.DoesNotContain("gizli", stored);
        Assert.DoesNotContain("abc-def", stored);
        Assert.Contains("Language : TR", stored);
        Assert.Equal(
            ("gizli:şifre", "abc-def"),
            (PreferenceStore.GetString("LastLoginUserPassword"), PreferenceStore.GetString("AccessToken"))
        );

        // Without the key file the credentials count as absent, while the plain entries remain
        // readable.
        File.Delete(Path.Combine(folder, "account.key"));
        Open();
        Assert.False(PreferenceStore.HasKey("AccessToken"));
        Assert.Equal("TR", PreferenceStore.GetString("Language"));
    }

    [Fact]
    public void The_sign_in_kits_secrets_leave_the_clear_store()
    {
        var data = Open();
        // Puts the secret into the clear store and on disk first. The Get that follows must both
        // return it and clear it out of the files, so the search through the folder has to come
        // after it.
        data.Values.Set("passw0rd", "gizli");
        data.Values.Flush();
        Assert.Equal("gizli", PreferenceStoreSecrets.Get("passw0rd"));
        Assert.Null(PreferenceStoreSecrets.Get("Cookie"));
        foreach (var file in Directory.GetFiles(folder))
            Assert.DoesNotContain("gizli", File.ReadAllText(file));
        // Tuple members are evaluated from left to right, so the folder is opened again before the
        // secret is read.
        Assert.Equal("gizli", (Open(), PreferenceStoreSecrets.Get("passw0rd")).Item2);
        PreferenceStoreSecrets.Delete("passw0rd");
        Assert.Null(PreferenceStoreSecrets.Get("passw0rd"));
    }

    [Fact]
    public void A_file_that_cannot_be_written_leaves_the_table_as_it_is()
    {
        var told = 0;
        void Tell() => told++;
        PreferenceStore.Unkept += Tell;
        Assert.False(PreferenceStore.HasKey("CountryId"));
        // A directory in the file's place makes the write fail. Two failing flushes raise Unkept
        // once, and the value stays in memory until Reload can write it.
        Directory.CreateDirectory(FilePath);
        PreferenceStore.SetInt("CountryId", 231);
        PreferenceStore.Flush();
        PreferenceStore.Flush();
        Assert.Equal((231, 1), (PreferenceStore.GetInt("CountryId"), told));
        Directory.Delete(FilePath);
        Reload();
        Assert.Equal(231, PreferenceStore.GetInt("CountryId"));
        // The event is static, so a handler left attached would outlast this test.
        PreferenceStore.Unkept -= Tell;
    }
}
