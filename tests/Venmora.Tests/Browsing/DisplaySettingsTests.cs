/*
 * Checks what a visitor's display choices reach: the stage of the product on show, the settings
 * kept for the next product, and the pages opened in the web browser. Both tests open a product
 * through CloseupTests.Show and then work on the scene it returns. Values are set on the settings
 * panel and read back from the stage, the world or the recorded addresses.
 */
using Engine;
using Venmora.Browsing;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

/// <summary>Visitors who set up how products are shown.</summary>
public sealed class DisplaySettingsTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void Speeds_stay_for_the_next_product_and_the_look_changes_this_one_alone()
    {
        using var visitor = new Visitor(demo);
        var scene = CloseupTests.Show(visitor, Article.WhitePanel);
        var stage = scene.Closeup!.Stage;
        // The material that is shared, taken before the panel changes anything. Its gloss must
        // still read 1 below, which shows that the stage's smoothness of 0.5 was not written into
        // it.
        var usual = stage.Model.Need<MeshRenderer>().SharedMaterials[0];
        scene.OpenSettingsPanel();
        visitor.Frames(2);
        var settings = DisplaySettings.Current!;
        settings.SmoothOrbitSpeed.Value = 6;
        settings.Smoothness.Value = 0.5f;
        settings.Lighting.Value = 1.5f;
        settings.Sharpness.Value = 0.9f;
        // The decimal sign depends on the culture in use, so both spellings count.
        Assert.True(visitor.Sees("0,50") || visitor.Sees("0.50"));
        Assert.Equal(
            (6, 0.5f, 1.5f, 0.9f, 1),
            (stage.Orbit.smoothOrbitSpeed, stage.Smoothness, stage.Light, stage.Sharpness, usual.GetNumber("_GlossMapScale", 1))
        );
        // Stepping up goes round: after 8 comes 0, then 2. Stepping down twice from that 2 passes
        // 0 and arrives at 8 again.
        foreach (var samples in new[] { 8, 0, 2 })
        {
            settings.IncAntiAliasing();
            Assert.Equal(samples, visitor.World.Quality.Multisampling);
        }
        settings.DecAntiAliasing();
        settings.DecAntiAliasing();
        Assert.Equal(8, visitor.World.Quality.Multisampling);

        visitor.Click("Parlak düz");
        visitor.Until(() => settings.Smoothness.Value == 1);
        visitor.Press(Key.Escape);
        Assert.True(DisplaySettings.Current is null && stage.Model.Shown);
        // Put off its value by hand, so that the 6 expected for the next product can only come
        // from the kept setting. Light and sharpness, 1.5 and 0.9 before, start again at 1 and 0.
        stage.Orbit.smoothOrbitSpeed = 1;
        scene.CloseProductInfoPanel();
        scene.ShowUpClose(MaterialProperties.Of(ProductManagement.ProductList[0]));
        Assert.Equal((6, 1f, 0f), (stage.Orbit.smoothOrbitSpeed, stage.Light, stage.Sharpness));
        MainScript.mainScriptInstance!.OpenSettingsPanel();
        Assert.Equal(6, DisplaySettings.Current!.SmoothOrbitSpeed.Value);
    }

    [Fact]
    public void A_no_to_the_web_opens_nothing_and_a_yes_is_asked_for_once()
    {
        using var visitor = new Visitor(demo);
        var browser = new Browser();
        Device.Current.WebPages = browser;
        // Read again after later clicks, so this must be the browser's own growing list and not a
        // snapshot.
        var opened = browser.Opened;
        var scene = CloseupTests.Show(visitor, Article.NaturalOakPlanks);
        visitor.Click("Web'de 3B");
        visitor.Click("Hayır");
        Assert.Empty(opened);
        visitor.Click("Web'de 3B");
        visitor.Click("Evet");
        Assert.EndsWith($"/WebGL/Parke/?Texture={Article.NaturalOakPlanks}&Bump=mat", Assert.Single(opened));
        Assert.True(scene.ThreeJSMode);
        visitor.Frames(2);
        Assert.True(visitor.Sees("Tarayıcınızda da açık"));
        visitor.Click("Ahşap dokulu");
        Assert.EndsWith("&Bump=ah%C5%9Fap", opened[^1]);
        scene.ChangeMode();
        visitor.Until(() => !scene.ThreeJSMode);
        visitor.Frames(2);
        Assert.True(scene.Closeup!.Stage.Model.Shown && !visitor.Sees("Tarayıcınızda da açık"));
        visitor.Click("Web'de 3B");
        // The third page, after the one agreed to and the one for the other surface, opens without
        // another question.
        Assert.Equal(3, opened.Count);
    }
}
