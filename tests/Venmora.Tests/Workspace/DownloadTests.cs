/*
 * Checks how packages and preview pictures are fetched: which ones a room needs, which version a
 * code has, when a kept picture is out of date and what address a package gets. PreProcessor
 * handles the packages and Previews the versions. Faults on the shared DemoServer imitate a server
 * that fails or stays silent.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Tests.Workspace;

public sealed class DownloadTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void A_rooms_packages_are_fetched_once_each_and_a_missing_one_stops_nothing()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        // Makes the package requests fail, as a failed download must still leave the stack, or the
        // wait for 0 below would not end.
        demo.Server.Faults.Add(new Fault("/ZAV/", FaultKind.Fails));
        DesignObjectDTO Placed(string? address) => new() { ProductUrl = address };
        var loader = Repository.Current.Need<PreProcessor>();
        var room = new CustomerRoomDTO
        {
            CustomerRoomWalls =
            [
                new() { TextureCode = Article.ClayPaint },
                new() { TextureCode = Article.ClayPaint },
                new() { TextureCode = "Yatak04" },
                new(),
            ],
            RoomDesigns =
            [
                new() { FloorTextureCode = "parke", CustomerRoomProducts = [Placed("dolap"), Placed("dolap"), Placed(""), Placed(null)] },
                new() { FloorTextureCode = "parke", CustomerRoomProducts = [Placed("masa")] },
            ],
        };
        loader.DownloadRoom(room);
        // Repeated codes count once, and the missing code and the empty or null addresses not at
        // all; 4 is what remains of walls, floors and products together.
        Assert.Equal((4, "4 obje yükleniyor…"), (loader.DownloadStackSize, loader.DownloadMessage));
        visitor.Until(() => loader.DownloadStackSize == 0);
        Assert.Equal("", loader.DownloadMessage);

        room.RoomDesigns = [];
        loader.DownloadRoom(room);
        // Without designs nothing is stacked, although the walls still have their codes.
        Assert.Equal(0, loader.DownloadStackSize);
    }

    [Fact]
    public void A_texture_has_its_products_version_however_the_catalogue_writes_the_code()
    {
        using var visitor = new Visitor(demo);
        Previews.Of(visitor.World).Follow("Panel_X", 4, "Panel_X");
        // Designer_panel_x finds the version 4 of Panel_X, so neither the prefix nor the case
        // matters; a code that nobody followed has version 1.
        Assert.Equal((4, 1), (PreProcessor.VersionOf("Designer_panel_x"), PreProcessor.VersionOf("panel_y")));
    }

    [Fact]
    public void A_picture_that_is_in_sight_comes_once_the_server_answers_again()
    {
        using var visitor = new Visitor(demo);
        demo.Server.Faults.Add(new Fault("/onizleme/", FaultKind.Unheard));
        var picture = PreviewPicture.Make("Picture", $"{demo.Server.Address}/Bundles/onizleme/oda_yatak_ruya.jpg");
        visitor.World.Add(new SceneObject("Screen", new Canvas()) { Children = { picture } });
        var mark = picture.Children[0];
        // The mark shows while the picture is missing. Nothing asks again after the fault is
        // cleared, so the picture has to retry by itself.
        visitor.Until(() => mark.Shown);
        demo.Server.Faults.Clear();
        visitor.Until(() => picture.Need<Image>().Picture is not null);
        Assert.False(mark.Shown);
    }

    [Fact]
    public void A_picture_of_an_older_version_is_fetched_anew_also_when_its_address_is_a_whole_one()
    {
        using var visitor = new Visitor(demo);
        var previews = Previews.Of(visitor.World);
        var address = $"{demo.Server.Address}/Bundles/Preview/{Article.WhitePanel}.jpg";
        // The key under which the picture counts as kept has only the path behind Bundles/, even
        // though Follow is given the whole address.
        var kept = $"PreviewBundles/Preview/{Article.WhitePanel}.jpg";
        previews.Follow(Article.WhitePanel, 1, address);
        PreferenceStore.SetBool(kept, true);
        // The same version leaves the mark of the kept picture alone; version 2 below removes it,
        // so the picture is fetched anew.
        previews.Follow(Article.WhitePanel, 1, address);
        Assert.True(PreferenceStore.GetBool(kept));
        previews.Follow(Article.WhitePanel, 2, address);
        Assert.False(PreferenceStore.GetBool(kept));
    }

    [Theory]
    [InlineData("dolap", DownloadType.Object, "/Bundles/Android/ZAV/nesne/dolap.VN")]
    [InlineData("parke", DownloadType.Texture, "/Bundles/Android/ZAV/doku/parke.VN")]
    [InlineData("http://elsewhere.example/x", DownloadType.Object, "http://elsewhere.example/x")]
    [InlineData("/home/elif/http/gizli", DownloadType.Object, "/Bundles/Android/ZAV/nesne//home/elif/http/gizli.VN")]
    [InlineData("file:///home/elif/http", DownloadType.Object, "/Bundles/Android/ZAV/nesne/file%3A///home/elif/http.VN")]
    [InlineData(@"\\http\paylasim", DownloadType.Texture, "/Bundles/Android/ZAV/doku/%5C%5Chttp%5Cpaylasim.VN")]
    public void Packages_lie_in_the_catalogue_unless_their_address_is_a_whole_one(string address, DownloadType type, string expected) =>
        Assert.EndsWith(expected, PreProcessor.AddressOf(address, type));
}
