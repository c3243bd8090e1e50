/*
 * Gives sound, senseless, oversized and broken picture files to the loader. Keeping and decoding
 * must agree on each file, and a damaged one loaded as a texture must end in a clear picture.
 */
namespace Engine.Tests.Storage;

public class HostilePictureTests
{
    // A row of 1000 pixels takes 125 bytes and one that says how it is written.
    static readonly byte[] rows = PictureFile.Pack(new byte[126 * 1000]);

    /// <summary>
    /// A right head and a right beginning of the data, followed by bytes of 255. It has to stand
    /// below rows, since static fields are set in the order of the text.
    /// </summary>
    static readonly byte[] damaged = PictureFile.Png(1000, [.. rows[..40], .. Enumerable.Repeat((byte)255, 40)]);

    /// <summary>
    /// In the large one, 20,000 pixels of one bit make 2500 bytes a row, plus one for the filter:
    /// 2501.
    /// </summary>
    public static TheoryData<string, byte[], bool> Files =>
        new()
        {
            { "sound", PictureFile.Png(1000, rows), true },
            { "not a picture", [1, 2, 3], false },
            { "47 KB that unpack into 1.6 GB", PictureFile.Png(20_000, PictureFile.Pack(new byte[2501 * 20_000])), false },
            { "only the head is right", damaged, false },
        };

    [Theory, MemberData(nameof(Files))]
    public void Pictures_from_outside_are_kept_only_when_they_can_be_shown(string _, byte[] file, bool kept)
    {
        Assert.Equal(kept, Pictures.TryKeep(file) is not null);
        Assert.Equal(kept, Pictures.TryDecode(file) is not null);
    }

    [Fact]
    public void A_damaged_picture_is_clear_and_no_error_in_every_frame()
    {
        var picture = Texture.FromFile(damaged);
        // In the light of its room the surface counts as grey.
        Assert.Equal((0.5f, 0), (picture.Average.R, picture.Average.A));
        Assert.Equal(-1, picture.Pixels.AsSpan().IndexOfAnyExcept((byte)0));
        Assert.True(picture.Damaged);
    }
}
