using Engine;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

/// <summary>Visitors with a code from a showroom.</summary>
public sealed class CodeScanTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void A_showrooms_code_opens_it_and_others_are_refused_with_the_reason()
    {
        using var visitor = new Visitor(demo);
        var seen = CodeBeforeCamera.Make();
        ProductSceneTests.Open(visitor);
        ProjectManagement.projectInstance!.Show(ProductManagement.ProductList[0]);
        MainScript.mainScriptInstance!.OpenQRScene();
        visitor.Until(() => visitor.World.SceneName == SceneNames.CodeScan);
        visitor.Frames(2);
        var test = visitor.Find<QRDecodeTest>("QRTest");
        foreach (
            var (code, why) in new[]
            {
                ("", "Bir kod yazın"),
                ("../x", "Bu kod burada gösterilemiyor"),
                ("https://venmora.example/mutfak_adacayi", "Bu kod burada gösterilemiyor"),
                (new string('x', 3000), "Bu kod burada gösterilemiyor"),
                ("../VenmoraScene05", "Bu kod burada gösterilemiyor"),
            }
        )
        {
            test.qrScanFinished(code);
            visitor.Until(() => visitor.Sees(why));
            test.UiText.Text = "";
        }
        // Without a projector a product's code is refused too, with a way to its page.
        Assert.False(visitor.Sees("Ürünü aç"));
        test.qrScanFinished(CodeOf("parke_mese_dogal"));
        visitor.Until(() => visitor.Sees("Bu kod burada gösterilemiyor"));
        visitor.Click("Ürünü aç: Doğal Meşe Parke");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Products && visitor.Sees("Doğal Meşe Parke"));
        MainScript.mainScriptInstance.OpenQRScene();
        visitor.Until(() => visitor.World.SceneName == SceneNames.CodeScan);
        visitor.Frames(2);
        seen.Show(CodeOf("mutfak_adacayi"));
        visitor.Until(() => visitor.World.SceneName == "mutfak_adacayi");
        Assert.Null(ProjectManagement.projectInstance.ProductToShow);

        // An older room's code opens that room although no list has it. This server doesn't have it either.
        seen.Show("Venmora_Scene05");
        MainScript.mainScriptInstance.OpenQRScene();
        visitor.Until(() => visitor.Sees("Showroom açılamadı"));
        Assert.Equal(("Venmora_Scene05", 1), (ProjectManagement.projectInstance.SceneToLoad, ProjectManagement.projectInstance.Version));
    }

    /// <summary>What a picture of the demo says, as it stands beside a sample.</summary>
    static string CodeOf(string picture) =>
        QrCode.Read(
            Pictures.TryDecode(File.ReadAllBytes(Path.Combine(LocalServer.Content.ContentFolder.Find(), "codes", picture + ".png")))!
        )!;
}
