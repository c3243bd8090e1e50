using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Tests.Designer;

public sealed class DesignerSettingsTests : IDisposable
{
    readonly OpenDesigner designer = new();
    GUIScript Gui => designer.Gui;
    SettingsPanel Settings => Gui.Settings;

    public void Dispose() => designer.Dispose();

    [Fact]
    public void Light_and_switches_are_there_again_the_next_time()
    {
        Assert.False(PreferenceStore.HasKey("FirstLightSettings") || PreferenceStore.HasKey("ShadowToggleSettings"));
        Settings.Sun.Value = 0.8f;
        Settings.AllWalls.On = true;
        Settings.Edges.On = true;
        PreferenceStore.SetInt("AntiAliasingSettings", 8);
        designer.World.Quality.Multisampling = 2;
        designer.Open();
        Assert.Equal((0.8f, 0.8f), (Settings.Sun.Value, Settings.Light.Sun.Intensity));
        Assert.True(Settings.AllWalls.On && Settings.Edges.On && Camera.Main!.EdgeView);
        // The edge view hides shadows, but nobody has switched them off.
        Assert.True(Settings.Shadows.On);
        Assert.Equal(8, designer.World.Quality.Multisampling);
        // A room without windows gets brighter too.
        Assert.True(Settings.Light.Daylight.Intensity > 1.1f);
        Settings.UseUsualLight();
        Assert.Equal((0.5f, 0.15f), (Settings.Light.Sun.Intensity, Settings.Light.Fill.Intensity));
        designer.Open();
        Assert.Equal((0.5f, 1), (Settings.Sun.Value, Settings.Light.Daylight.Intensity));
        Settings.Edges.On = false;
        Settings.Shadows.On = false;
        designer.Open();
        Assert.False(Settings.Shadows.On);
    }

    [Fact]
    public void The_edge_view_shows_glass_as_solid_and_puts_it_back()
    {
        var (glass, wood) = (new Material("pane", "Unlit/Transparent"), new Material("oak"));
        var product = new SceneObject("window", new ObjectProperties { ShadowedObject = true }) { Tag = "SceneObject" }.With(
            new SceneObject("shadow"),
            new SceneObject("pane", new MeshRenderer { SharedMaterials = [glass, wood] })
        );
        designer.World.Add(product);
        Settings.Edges.On = true;
        var materials = product.Children[1].Need<MeshRenderer>().Materials;
        Assert.Equal(["Standard", "Standard"], materials.Select(material => material.Shader));
        Assert.False(product.Children[0].Shown || product.Children[1].Need<MeshRenderer>().CastsShadows);
        Settings.Edges.On = false;
        Assert.Equal(["Unlit/Transparent", "Standard"], materials.Select(material => material.Shader));
        Assert.True(product.Children[0].Shown && product.Children[1].Need<MeshRenderer>().CastsShadows);
        Assert.Equal("Unlit/Transparent", glass.Shader);
    }

    [Fact]
    public void Products_pass_each_other_but_no_wall_when_they_need_not_collide()
    {
        var space = designer.World.Space;
        Settings.Collision.On = false;
        Assert.Equal((true, true, false, false), (space.Ignores(8, 8), space.Ignores(3, 21), space.Ignores(8, 10), space.Ignores(8, 29)));
        designer.Open();
        Settings.Collision.On = true;
        Assert.Equal((false, true), (space.Ignores(8, 8), space.Ignores(2, 8)));
    }

    [Fact]
    public void The_field_of_view_follows_its_slider_until_a_view_is_chosen()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        Gui.Views.ShowUsual();
        Gui.Lens.Slider.Value = 80;
        designer.Frames();
        Assert.Equal(70, Camera.Main!.FieldOfView);
        designer.Frames(10);
        Assert.Equal(80, Camera.Main.FieldOfView);
        // Another shape of the window changes nothing for whoever has chosen a view of his own.
        Gui.Views.FitAgain();
        Assert.Equal(80, Gui.Lens.Slider.Value);
        Gui.Views.ShowFromAbove();
        designer.Frames();
        Assert.Equal((60, 60, false), (Camera.Main.FieldOfView, Gui.Lens.Slider.Value, Gui.Lens.Slider.Interactable));
    }

    [Fact]
    public void A_room_that_is_entered_fills_the_picture_until_it_is_to_be_seen_as_a_whole()
    {
        bool Fills(Action look)
        {
            look();
            Gui.Bench.Orbit.Arrive();
            designer.Frames();
            var view = Camera.Main!.PixelRect;
            return new Vector2[] { new(1, 1), new(view.Z - 1, 1), new(1, view.W - 1), new(view.Z - 1, view.W - 1) }.All(corner =>
            {
                var ray = Camera.Main.ScreenRay(new Vector2(view.X, view.Y) + corner);
                return Enumerable.Range(1, 400).Any(step => designer.Room.Contains(ray.At(step * 0.1f)));
            });
        }
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        Assert.True(Fills(Gui.Views.ShowUsual));
        Assert.False(Fills(Gui.Views.ShowWhole));
        // Nobody would see how a room goes on that turns around a corner.
        designer.Room.wallSet = [new(0, 0, 0), new(3, 0, 0), new(3, 0, 2), new(6, 0, 2), new(6, 0, 4), new(0, 0, 4)];
        Assert.False(Fills(Gui.Views.ShowUsual));
    }

    [Fact]
    public void Whoever_walks_in_a_small_room_begins_with_its_longest_view()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(4, 0, 0), new(4, 0, 3), new(0, 0, 3)];
        Gui.Walking.Toggle();
        designer.Frames(40);
        var camera = designer.World.Find("Main Camera")!;
        Assert.True(
            designer.Room.Contains(camera.Position + camera.Forward * 3.3f * RoomSpace.Metre),
            $"{camera.Position}, {camera.LocalAngles}"
        );
    }

    [Fact]
    public void Whoever_walks_begins_inside_at_eye_level_and_goes_where_he_looks()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        Gui.Walking.Toggle();
        designer.Frames(40);
        var camera = designer.World.Find("Main Camera")!;
        Assert.True(designer.Room.Contains(camera.Position) && !Gui.Bench.Orbit.Enabled);
        Assert.Equal((4.2f, Vector3.Zero), (camera.Position.Y, camera.LocalAngles));

        var walker = camera.Need<FlyCamera>();
        void Step(Vector2 stick, Vector3 expected)
        {
            var before = camera.Position;
            walker.Stick = stick;
            designer.Frames();
            Assert.True(Vector3.Distance(expected, camera.Position - before) < 1e-3f, $"{camera.Position - before} instead of {expected}");
        }
        walker.Look(new(-90, 30));
        Step(new(0, 1), new(0.5f, 0, 0));
        Step(new(1, 0), new(0, 0, -0.5f));
        walker.Look(new(0, 90));
        Assert.Equal(new(80, 90, 0), camera.LocalAngles);
        Gui.Walking.Toggle();
        Assert.True(Gui.Bench.Orbit.Enabled && !walker.Enabled && !Gui.Walking.Stick.Shown);
        // Nobody walks while he moves walls.
        Gui.Walking.Toggle();
        designer.Frames(40);
        Gui.WallMoving.Toggle();
        Assert.True(Gui.WallMoving.On && !walker.Enabled && !Gui.Walking.Stick.Shown);
    }

    [Fact]
    public void Whoever_walks_through_an_L_begins_on_its_floor_and_stops_at_the_walls()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, -6), new(4, 0, -6), new(4, 0, -2), new(0, 0, -2)];
        Gui.Walking.Toggle();
        designer.Frames(40);
        var camera = designer.World.Find("Main Camera")!;
        for (var way = 0; way < 360; way += 30)
        {
            camera.Need<FlyCamera>().Stick = new(MathF.Sin(way), MathF.Cos(way));
            designer.Frames(60);
            Assert.True(designer.Room.Contains(camera.Position), $"{camera.Position} is outside");
        }
    }
}
