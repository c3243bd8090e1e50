/*
 * Checks the rules for what users type and read: design titles, phone numbers, mail addresses and
 * short dates. The calls are static and need no scene or server. The constructor still opens an
 * empty DataFolder, so that no language stored on the machine decides the wording.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

public sealed class FormTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

    // Without a stored choice, words are Turkish.
    public FormTests() => _ = new DataFolder(folder);

    public void Dispose() => TestFolder.Remove(folder);

    /// <summary>
    /// The highest number counts, whatever the order, and titles that are no numbers are passed
    /// over: 03 and 02 beside two names give 04. The zero is a prefix and not padding, so 09 is
    /// followed by 010.
    /// </summary>
    [Theory]
    [InlineData("", "01")]
    [InlineData("01,02", "03")]
    [InlineData("09", "010")]
    [InlineData("03,DefaultDesign,02,Meşe Sade", "04")]
    [InlineData("DefaultDesign", "01")]
    public void A_new_design_is_named_one_more_than_the_highest_number(string titles, string expected) =>
        Assert.Equal(expected, PanelHandler.NextDesignTitle(titles.Split(',').Select(title => new RoomDesignDTO { Title = title })));

    [Theory]
    [InlineData("0532 000 14 27", "05320001427", true)]
    [InlineData("+90 (532) 000-14-27", "05320001427", true)]
    [InlineData("532 000 14 27", "532 000 14 27", false)]
    [InlineData("0532 000 14 2", "0532 000 14 2", false)]
    public void A_phone_number_may_be_typed_in_groups(string typed, string kept, bool valid)
    {
        // PhoneDigits gives back unchanged what it cannot read as a number. IsPhone takes just the
        // bare digits, so typed text has to go through PhoneDigits first.
        Assert.Equal(kept, Contacts.PhoneDigits(typed));
        Assert.Equal(valid, Contacts.IsPhone(kept));
        Assert.False(Contacts.IsPhone("0532 000 14 27"));
        Assert.Equal(valid ? "0532 000 14 27" : typed, Contacts.PhoneInGroups(kept));
    }

    [Theory]
    [InlineData("ayse.demirtas@firma.com.tr", true)]
    [InlineData("info@atolye.design", true)]
    [InlineData("ayse.o'brien+saha@firma.com", true)]
    [InlineData("ayse@demirtas", false)]
    [InlineData("ayse demirtas@firma.com", false)]
    [InlineData("", false)]
    public void A_mail_address_has_a_name_and_a_whole_domain(string text, bool valid) => Assert.Equal(valid, Contacts.IsMail(text));

    /// <summary>
    /// The present is fixed at noon on 15 June 2026, so the expected words do not depend on the day
    /// of the run.
    /// </summary>
    [Theory]
    [InlineData("2026-06-15 09:41", "Bugün 09.41")]
    [InlineData("2026-06-14 17:20", "Dün 17.20")]
    [InlineData("2026-01-02 10:00", "2 Oca")]
    [InlineData("2025-11-12 10:00", "12 Kas 2025")]
    public void Dates_are_said_as_people_say_them(string date, string words) =>
        Assert.Equal(words, Dates.Short(DateTime.Parse(date), new DateTime(2026, 6, 15, 12, 0, 0)));
}
