/*
 * Lets a visitor send products from the app to a showroom PC, which runs here on the loopback
 * address. The PC puts each code it is told to show into a queue, and Next waits with the visitor
 * until one arrives. Open turns the projection on and sets the port of the running PC, which has
 * to happen before the first press that connects. The other tests cover announced addresses,
 * scanned codes and the app acting as the PC itself.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Engine;
using LocalServer.Projector;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

/// <summary>Visitors in a showroom whose PC shows products on the wall.</summary>
public sealed class ProjectionTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Filled by the PC and emptied by the test, which need not happen on the same thread.
    /// </summary>
    readonly ConcurrentQueue<string> shown = new();

    /// <summary>
    /// Port 0 lets the system pick a free one, which is then read from Address. A given port brings
    /// a PC back where it was before.
    /// </summary>
    ShowroomPc StartPc(int port = 0) => new(IPAddress.Loopback, shown.Enqueue, port, announcementPort: 9);

    /// <summary>
    /// Takes one code out, so each call stands for one product shown. The code is set once Until
    /// returns, because the wait ends with a successful TryDequeue.
    /// </summary>
    string Next(Visitor visitor)
    {
        string? code = null;
        visitor.Until(() => shown.TryDequeue(out code));
        return code!;
    }

    static ProductScene Open(Visitor visitor, int port)
    {
        var scene = ProductSceneTests.Open(visitor);
        ProjectManagement.projectInstance!.isProjectionSystemActive = true;
        scene.networkManager.Port = port;
        return scene;
    }

    static void Look(Visitor visitor, ProductScene scene, string code)
    {
        scene.ShowUpClose(MaterialProperties.Of(ProductManagement.ProductList.First(product => product.Code == code)));
        visitor.Frames(2);
    }

    [Fact]
    public void The_first_press_connects_the_next_ones_show_and_a_pc_that_was_away_needs_no_typing()
    {
        using var visitor = new Visitor(demo);
        var pc = StartPc();
        var port = pc.Address.Port;
        var scene = Open(visitor, port);
        Look(visitor, scene, Article.NaturalOakPlanks);
        visitor.Click("Yansıt");
        visitor.Ui.Focus = visitor.Find<TextInput>("ServerIP").Object;
        // Enter on the empty field must bring a hint with an example and no attempt to connect.
        visitor.Press(Key.Enter);
        Assert.True(visitor.Sees("192.168.0.10 gibi bir adres"));
        visitor.Type("127.0.0.1");
        visitor.Press(Key.Enter);
        // Connecting shows the product at once, with no second press on "Yansıt".
        Assert.Equal(Article.NaturalOakPlanks, Next(visitor));
        Assert.Null(visitor.World.Find<TextInput>("ServerIP"));
        Look(visitor, scene, Article.WalnutPlanks);
        visitor.Click("Yansıt");
        Assert.Equal(Article.WalnutPlanks, Next(visitor));

        pc.Dispose();
        visitor.Until(() => visitor.Sees("Bağlantı Kesildi!"));
        // The address from before is still in the field, so "Bağlan" alone is enough, first in
        // vain and then with the PC back.
        visitor.Click("Yansıt");
        visitor.Click("Bağlan");
        visitor.Until(() => visitor.Sees("yanıt vermiyor"));
        // Must be the same port, since the app goes on trying the one it knows.
        using var again = StartPc(port);
        visitor.Click("Bağlan");
        Assert.Equal(Article.WalnutPlanks, Next(visitor));
        scene.BackToMainScene();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
        visitor.Frames(2);
        Assert.False(ProjectManagement.projectInstance!.isConnectedToProjection);
    }

    [Fact]
    public void Only_an_address_that_was_announced_counts_and_a_typed_one_stays_until_then()
    {
        using var visitor = new Visitor(demo);
        ProductSceneTests.Open(visitor);
        var listener = visitor.Find<Broadcasting>("Broadcasting");
        ProjectionAddress.Known = "10.0.0.7";
        // Each text fails in its own way: empty, a name with a path, a lone number that IP parsers
        // may read as an address, a trailing space, and a part above 255.
        foreach (var text in new[] { "", "evil.example/x", "1", "192.168.0.10 ", "256.1.1.1" })
        {
            listener.ReceiveData(Encoding.ASCII.GetBytes(text));
            // A frame passes before each look, so an address that is taken over a little later
            // would be noticed as well.
            visitor.Frames(1);
            Assert.Equal("10.0.0.7", ProjectionAddress.Known);
        }
        listener.ReceiveData("192.168.0.10"u8.ToArray());
        visitor.Frames(1);
        Assert.Equal("192.168.0.10", ProjectionAddress.Known);
    }

    [Fact]
    public void A_scanned_product_is_shown_and_a_zero_forgets_the_projection_unless_it_is_typed()
    {
        using var visitor = new Visitor(demo);
        using var pc = StartPc();
        Open(visitor, 0);
        MainScript.mainScriptInstance!.OpenQRScene();
        visitor.Until(() => visitor.World.SceneName == SceneNames.CodeScan);
        visitor.Frames(2);
        var test = visitor.Find<QRDecodeTest>("QRTest");
        // The scan scene has a network manager of its own, so the port given to Open does not
        // reach it.
        test.networkManager.Port = pc.Address.Port;
        ProjectionAddress.Known = "127.0.0.1";
        test.qrScanFinished(Article.WalnutPlanks);
        Assert.Equal(Article.WalnutPlanks, Next(visitor));
        // With the focus in a text field the zero is a typed character and the address stays.
        // Without focus, below, the same key empties it.
        visitor.Ui.Focus = test.UiText.Object;
        visitor.Press(Key.D0);
        Assert.Equal("127.0.0.1", ProjectionAddress.Known);
        visitor.Ui.Focus = null;
        visitor.Frames(1);
        visitor.Press(Key.D0);
        Assert.Equal("", ProjectionAddress.Known);
    }

    [Fact]
    public void The_program_can_take_the_pcs_place()
    {
        using var visitor = new Visitor(demo);
        var link = Open(visitor, 0).networkManager;
        // Started just to learn a free port. It is disposed before SetupServer runs, so that the
        // app can take that port itself.
        using (var free = StartPc())
            link.Port = free.Address.Port;
        link.SetupServer();
        link.SetupLocalClient();
        visitor.Until(() => ProjectManagement.projectInstance!.isConnectedToProjection);
        visitor.Until(() => visitor.Sees("Sağlandı"));
    }
}
