/*
 * Builds a small binary glTF package whose nodes carry components in their extras, serves it from
 * a local server, and opens it as a showroom in a visitor's world. The single test is one
 * continuous visit: it looks at what the components did on arrival, then sends mouse and key
 * events through Does and checks pointer, camera and objects after each. Each step starts from the
 * state the previous one left, above all whether the world holds the pointer, so the order of the
 * steps matters.
 */
using System.Numerics;
using Engine;
using Engine.Tests.Net;
using Engine.Tests.Packages;
using LocalServer.Http;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

/// <summary>What a showroom's package may bring beside its surfaces and things.</summary>
public sealed class BroughtComponentTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static byte[] Package()
    {
        // The mesh is one triangle, three corners of three numbers each. What Floats returns is
        // written below as the mesh's POSITION.
        var glb = new Glb();
        var pane = glb.Floats(3, -1, -1, 0, 1, -1, 0, 0, 1, 0);
        // What is passed as more follows the closing brace of extras, so it must begin with a
        // comma for the JSON to stay valid.
        string Node(string name, string place, string component, string more = "") =>
            $$"""{ "name": "{{name}}", "translation": [{{place}}], "extras": { "components": [{{component}}] } {{more}} }""";
        string Type(string type) => $$"""{ "type": "{{type}}" }""";
        // Children and scenes refer to nodes by their place in the list: Oda is 0, the camera 1,
        // Card 2, Sign 3, Turning 4, Still 5, Marked 6, Head 7 and Words 8. Still is missing from
        // Oda's children because Turning holds it. A node put in between shifts the numbers after
        // it.
        return glb.Build(
            $$"""
            { "scenes": [{ "nodes": [0] }], "cameras": [{ "type": "perspective", "perspective": { "yfov": 0.9, "znear": 0.1 } }],
              "meshes": [{ "primitives": [{ "attributes": { "POSITION": {{pane}} } }] }],
              "nodes": [{ "name": "Oda", "children": [1, 2, 3, 4, 6, 7, 8] },
                { "name": "Main Camera", "translation": [0, 0, 4], "camera": 0, "extras": { "tag": "MainCamera", "components": [{ "type": "CameraMove", "normalMoveSpeed": 1 }, {{Type(
                "AutoStretchSprite"
            )}}] } },
                {{Node("Card", "3, 0, 0", Type("LookAtMe"))}}, {{Node("Sign", "-3, 0, 0", Type("Billboard"))}},
                {{Node("Turning", "0, 3, 0", Type("ObjectRotation"), """, "children": [5]""")}}, {{Node(
                "Still",
                "0, 0, 0",
                Type("FixRotation")
            )}},
                {{Node(
                "Marked",
                "0, 0, 0",
                $$"""{{Type("ObjectSelection")}}, {{Type("SetCursorScript")}}, { "type": "BoxCollider", "size": [2, 2, 0.1] }""",
                """, "mesh": 0"""
            )}},
                {{Node("Head", "0, -3, 0", """{ "type": "SmoothMouseLook", "canTouch": true, "axes": 1, "frameCounter": 1 }""")}},
                {{Node(
                "Words",
                "0, 0, 0",
                """{ "type": "TexturePropertiesDE", "dokuAdi": "Eiche" }, { "type": "TexturePropertiesRU", "dokuAdi": "Дуб" }"""
            )}}] }
            """
        );
    }

    /// <summary>
    /// Tries the bare name, then the path under the room, then under Turning, where Still is. An
    /// unknown name gives null in spite of the return type, and the caller fails on it.
    /// </summary>
    static SceneObject Find(World world, string name) =>
        world.Find(name) ?? world.Find("Oda/" + name) ?? world.Find("Oda/Turning/" + name)!;

    /// <summary>
    /// All events are queued before the first of the three frames, so a press and a key given
    /// together arrive together. A key stays down until a later call sends its KeyUp.
    /// </summary>
    static void Does(Visitor visitor, params InputEvent[] events)
    {
        foreach (var one in events)
            visitor.World.Input.Add(one);
        visitor.Frames(3);
    }

    [Fact]
    public void Each_does_its_part_and_the_visitor_keeps_his_mouse()
    {
        using var visitor = new Visitor(demo);
        using var server = new TestServer(_ => TestServer.Reply(200, Package()));
        visitor.Open(SceneNames.Catalogue);
        var request = PackageLoader.Current.Load(server.Address + "/oda.VN");
        visitor.Until(() => request.Done);
        var world = visitor.World;
        // The visit has to begin when the scene has loaded, so Begin is attached before opening.
        // It is taken off again below, or the return to the catalogue at the end would begin
        // another visit.
        world.SceneLoaded += Begin;
        world.OpenScene("oda", request.Scenes[0].Make);
        visitor.Frames(4);
        world.SceneLoaded -= Begin;
        void Begin(string scene) => ShowroomVisit.Begin(world, () => world.OpenScene(SceneNames.Catalogue));

        var eyes = Camera.Main!.Object;
        var input = world.Input;
        Assert.True(input.HoldsPointer);
        // A product above 0.999 means that each of the two faces the camera to within about 2.6
        // degrees.
        foreach (var name in new[] { "Card", "Sign" })
            Assert.True(
                Vector3.Dot(Find(world, name).Forward, Vector3.Normalize(eyes.Position - Find(world, name).Position)) > 0.999f,
                name
            );
        Assert.Equal(["Eiche", "Дуб"], Find(world, "Words").Components.OfType<TextureWords>().Select(words => words.dokuAdi));
        // Marked stands at the origin, before the camera, and is red although the test has sent no
        // input yet.
        Assert.Equal(new Colour(1, 0, 0, 1), Find(world, "Marked").Need<MeshRenderer>().Tint);

        // The mouse turns the camera, without a pointer that could leave the window; walking leaves it to the keys of the flight.
        var (ahead, pointer, head) = (eyes.Forward, input.Pointer, Find(world, "Head").Forward);
        Does(visitor, new InputEvent(InputKind.Move) { Movement = new Vector2(200, 0) });
        // Below 0.99 the direction has changed by more than 8 degrees, both for the camera and for
        // Head with its own mouse look.
        Assert.True(Vector3.Dot(ahead, eyes.Forward) < 0.99f && Vector3.Dot(head, Find(world, "Head").Forward) < 0.99f);
        Assert.Equal(pointer, input.Pointer);
        var from = eyes.Position;
        Does(visitor, new InputEvent(InputKind.KeyDown) { Key = Key.W });
        Does(visitor, new InputEvent(InputKind.KeyUp) { Key = Key.W });
        // The lower bound shows that W moves the camera, the upper one that three frames with the
        // key down carry it only a little way.
        Assert.InRange(Vector3.Distance(from, eyes.Position), 0.01f, 0.1f);

        // With the pointer held, Escape only lets it go; the visitor stays in the room. The steps
        // that follow need the free pointer to aim at places on the screen.
        visitor.Press(Key.Escape);
        Assert.False(input.HoldsPointer);
        Assert.Equal("oda", world.SceneName);
        // The event wants screen coordinates, so the middle of Marked is projected through the
        // camera as it stands after the turning and walking above.
        var at = Camera.Main!.WorldToScreen(Find(world, "Marked").Position);
        Does(visitor, new InputEvent(InputKind.Move) { Position = new Vector2(at.X, at.Y) });
        Assert.Equal(CursorShape.Hand, world.Interface.CursorOverScene);

        // The arrow keys turn what stands on a turntable; what is fixed on it stays.
        var still = Find(world, "Still").Rotation;
        Does(visitor, new InputEvent(InputKind.Press) { Position = new Vector2(2, 2) }, new InputEvent(InputKind.KeyDown) { Key = Key.Up });
        Does(visitor, new InputEvent(InputKind.Release) { Position = new Vector2(2, 2) }, new InputEvent(InputKind.KeyUp) { Key = Key.Up });
        Assert.NotEqual(Quaternion.Identity, Find(world, "Turning").LocalRotation);
        // The absolute value is needed because a quaternion and its negative are the same
        // rotation. Still hangs under Turning, so its rotation in the world stays only if the
        // parent's turn is undone.
        Assert.True(Math.Abs(Quaternion.Dot(still, Find(world, "Still").Rotation)) > 0.9999f);

        // End takes the pointer back, so the last check can show that leaving the room frees it
        // without Escape.
        visitor.Press(Key.End);
        Assert.True(input.HoldsPointer);
        world.OpenScene(SceneNames.Catalogue);
        visitor.Frames(2);
        Assert.False(input.HoldsPointer);
    }
}
