/*
 * Checks what the package reader makes of valid glTF files: space, components, materials,
 * pictures, cameras and movements. Tests build a file with Glb and load it through Read, Root or
 * Shape, then compare the result with numbers worked out from the file. The file's space is
 * right-handed and the engine's is its mirror image in x, so x changes sign and triangles are
 * wound the other way. Record and Slot are targets for the component data in a node's extras.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Tests.Packages;

public class GltfTests
{
    /// <summary>
    /// Three corners in the plane z = 0, counter-clockwise when seen from +z, so the file's front
    /// faces +z.
    /// </summary>
    static readonly float[] triangle = [0, 0, 0, 1, 0, 0, 0, 1, 0];

    /// <summary>
    /// The budget ends with the reading, while the content is used after it.
    /// </summary>
    static PackageContent Read(byte[] file)
    {
        using var budget = new MemoryBudget();
        return PackageContent.Read(file, new ComponentTypes().Add<Record>(), budget);
    }

    /// <summary>
    /// Also serves files that list no scenes, for which the reader is expected to make one.
    /// </summary>
    static SceneObject Root(byte[] file) => Read(file).Scenes[0].Roots[0];

    /// <summary>
    /// The text in more goes straight after the meshes, so it has to begin with a comma.
    /// </summary>
    static (Mesh Mesh, Material[] Materials) Shape(Glb glb, string primitives, string more = "") =>
        Root(
                glb.Build(
                    $$"""{ "nodes": [{ "mesh": 0 }], "scenes": [{ "nodes": [0] }], "meshes": [{ "primitives": [{{primitives}}] }] {{more}} }"""
                )
            )
            .Get<MeshRenderer>()
            is { } renderer
            ? (renderer.Mesh!, renderer.SharedMaterials)
            : throw new InvalidOperationException("There is no shape.");

    /// <summary>
    /// Offers the reader fields and properties, lists, an array, references to objects, components,
    /// materials and pictures, and names whose case differs from the JSON. Each test fills some of
    /// these and checks the others keep their defaults where that matters.
    /// </summary>
    public class Record : Component
    {
        public string kodu = "";
        public bool Active { get; set; }
        public List<string> Members = [];
        public Vector3 size;
        public SceneObject? Inside;
        public List<BoxCollider> Targets = [];
        public List<Slot> Slots = [];
        /// <summary>
        /// A type from outside the engine. The file gives it a value, and it must stay null all the
        /// same.
        /// </summary>
        public System.Diagnostics.Process? Program;
        public Material? Cloth,
            Missing;
        public Texture[] Patterns = [];
        public Lamp? Light;
    }

    public class Slot
    {
        /// <summary>
        /// The default is neither null nor empty, so a test can tell a member left out from one set
        /// to "".
        /// </summary>
        public string Category = "unset";
        public List<string> Codes { get; set; } = [];
    }

    [Fact]
    public void Everything_moves_into_left_handed_space_together()
    {
        var glb = new Glb();
        // This mesh has normals, and its corners keep the file's order, so Positions[1] is the
        // file's second corner. Meshes without normals in the tests below come out in turned order
        // instead.
        var positions = glb.Floats(3, triangle);
        var normals = glb.Floats(3, 0, 0, 1, 0, 0, 1, 0, 0, 1);
        // No part of the turn is zero, so a wrong sign in any of them moves the corner.
        var turn = Quaternion.Normalize(new Quaternion(0.1f, 0.5f, -0.3f, 0.8f));
        var child = Root(
            glb.Build(
                $$"""
                { "scenes": [{ "nodes": [0] }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": {{positions}}, "NORMAL": {{normals}} } }] }],
                  "nodes": [{ "name": "root", "children": [1] }, { "name": "part", "mesh": 0, "translation": [1, 2, 3], "scale": [2, 1, -1], "rotation": [{{turn.X}}, {{turn.Y}}, {{turn.Z}}, {{turn.W}}] }] }
                """
            )
        ).Children[0];
        var mesh = child.Need<MeshRenderer>().Mesh!;

        // The second corner, where the file puts it, seen in a mirror.
        var inFile = Vector3.Transform(new Vector3(2, 0, 0), turn) + new Vector3(1, 2, 3);
        var here = child.PointToWorld(mesh.Positions[1]);
        // Only x changes sign. The scale of 2 has already made the corner (1, 0, 0) into (2, 0,
        // 0).
        Assert.Equal(-inFile.X, here.X, 4);
        Assert.Equal(inFile.Y, here.Y, 4);
        Assert.Equal(inFile.Z, here.Z, 4);

        // Goes through the part's indices, since the winding is kept there and not in the order of
        // the positions.
        var (a, b, c) = (mesh.Positions[mesh.Parts[0][0]], mesh.Positions[mesh.Parts[0][1]], mesh.Positions[mesh.Parts[0][2]]);
        // Mirroring alone would turn the side: (-1, 0, 0) cross (0, 1, 0) points to -z while the
        // normal stays at +z. Swapping two corners brings them together again.
        Assert.Equal(mesh.Normals[0], Vector3.Normalize(Vector3.Cross(b - a, c - a)));
    }

    [Fact]
    public void Extras_make_templates_with_tags_layers_and_listed_components()
    {
        var root = Root(
            new Glb().Build(
                """
                { "scenes": [{ "nodes": [0] }], "nodes": [
                  { "name": "sofa", "children": [1], "extras": { "tag": "SceneObject", "layer": 8, "scale": 7, "components": [
                    { "type": "Record", "KODU": "k1", "active": true, "members": ["a", "b"], "size": [1, 2, 3], "Inside": { "node": "door" }, "nothing": 1, "Members2": 3 },
                    { "type": "System.Diagnostics.Process", "StartInfo": "sh" },
                    { "type": "BoxCollider", "centre": [1, 2, 3], "size": [4, 5, 6], "trigger": true },
                    { "type": "RigidBody", "kinematic": true, "constraints": 122 }] } },
                  { "name": "door", "extras": { "hidden": true } }] }
                """
            )
        );
        // The one number 7 in the extras becomes a scale of 7 on all three axes.
        Assert.Equal(("sofa", "SceneObject", 8, new Vector3(7)), (root.Name, root.Tag, root.Layer, root.LocalScale));
        // The process type is left out without an error, as it is no component the reader knows,
        // and RigidBody arrives as Body.
        Assert.Equal([typeof(Record), typeof(BoxCollider), typeof(Body)], root.Components.Select(component => component.GetType()));
        var record = root.Need<Record>();
        // KODU fills kodu and active fills Active, so case does not count. Members that Record
        // lacks, such as nothing and Members2, are passed over.
        Assert.Equal(("k1", true, new Vector3(1, 2, 3)), (record.kodu, record.Active, record.size));
        Assert.Equal(["a", "b"], record.Members);
        // The reference leads to the very object in the tree, not to another one made from the
        // same node.
        Assert.Same(root.Children[0], record.Inside);
        Assert.False(record.Inside!.Shown);
        var box = root.Need<BoxCollider>();
        // The centre is a place and is mirrored, so x goes from 1 to -1. The size is a length and
        // stays as it is.
        Assert.Equal((new Vector3(-1, 2, 3), new Vector3(4, 5, 6), true), (box.Centre, box.Size, box.Trigger));
        // The number 122 in the file must come out as exactly these flags: no movement along x or
        // z and no turning.
        Assert.Equal(Freeze.PositionX | Freeze.PositionZ | Freeze.Rotation, root.Need<Body>().Freeze);
    }

    [Fact]
    public void Components_name_others_by_path_in_lists_and_in_records()
    {
        var root = Root(
                new Glb().Build(
                    """
                    { "scenes": [{ "nodes": [0] }], "nodes": [
                      { "name": "room", "scale": [2, 2, 2], "children": [1, 2], "extras": { "components": [
                        { "type": "Record", "Targets": [{ "node": "sofa_2/seat" }, { "node": "sofa_1/seat" }], "Inside": { "node": "sofa_2/leg" }, "Program": { "EnableRaisingEvents": true },
                          "Slots": [{ "Category": "", "Codes": ["oak", "ash"] }, { "more": 1 }] }] } },
                      { "name": "sofa_1", "children": [3] }, { "name": "sofa_2", "children": [4] },
                      { "name": "seat", "extras": { "components": [{ "type": "BoxCollider" }] } }, { "name": "seat", "extras": { "components": [{ "type": "BoxCollider" }] } }] }
                    """
                )
            )
            .Copy();
        var record = root.Need<Record>();
        // Both seats have the same name, so only the path tells them apart. The list keeps the
        // order of the file, with sofa_2 first.
        Assert.Equal(["sofa_2", "sofa_1"], record.Targets.Select(target => target.Object.Parent!.Name));
        // Root is a copy here, so its references must lead into the copy and not back to the
        // template.
        Assert.Same(root.Children[0].Child("sofa_2/seat")!.Need<BoxCollider>(), record.Targets[0]);
        // There is no leg under sofa_2. A path that leads nowhere gives null and not an error.
        Assert.Null(record.Inside);
        Assert.Null(record.Program);
        // The first slot sets an empty text and the second only an unknown member, so the second
        // keeps its default.
        Assert.Equal(["", "unset"], record.Slots.Select(slot => slot.Category));
        Assert.Equal(["oak", "ash"], record.Slots[0].Codes);
    }

    [Fact]
    public void Components_name_lamps_and_the_files_materials_and_pictures()
    {
        var glb = new Glb();
        // The picture has the same name as a material, so the key in the JSON, picture or
        // material, must decide which is meant.
        var picture = glb.Image("kilim", Pictures.EncodePng(new Texture(2, 2, new byte[16])));
        var root = Root(
                glb.Build(
                    $$"""
                    { "scenes": [{ "nodes": [0] }], "textures": [{ "source": {{picture}} }],
                      "materials": [{ "name": "velvet" }, { "name": "kilim", "pbrMetallicRoughness": { "baseColorTexture": { "index": 0 } } }],
                      "nodes": [{ "name": "rug", "children": [1], "extras": { "components": [{ "type": "Record", "Light": { "node": "bulb" }, "Cloth": { "material": "velvet" },
                        "Missing": { "material": "silk" }, "Patterns": [{ "picture": "kilim" }, { "picture": "kilim" }] }] } },
                        { "name": "bulb", "extras": { "components": [{ "type": "Lamp", "enabled": false }] } }] }
                    """
                )
            )
            .Copy();
        var record = root.Need<Record>();
        // After the copy the lamp must be the one below the copied root.
        Assert.Same(root.Children[0].Need<Lamp>(), record.Light);
        Assert.False(record.Light!.Enabled);
        // No mesh uses velvet, and still it is found by name. The second entry of Patterns shows
        // that a picture may be listed twice.
        Assert.Equal(("velvet", "kilim"), (record.Cloth!.Name, record.Patterns[1].Name));
        // The file has no material called silk.
        Assert.Null(record.Missing);
    }

    [Fact]
    public void A_scene_is_seen_as_its_own_camera_sees_it()
    {
        // Turned about y by 30 degrees, so that it looks back and to the left.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 6);
        // Both children get the same turn and the same camera, so only the tag sets them apart.
        var node = $$""" "rotation": [0, {{turn.Y}}, 0, {{turn.W}}], "camera": 0 """;
        var root = Root(
            new Glb().Build(
                $$"""
                { "scenes": [{ "nodes": [0] }], "cameras": [{ "type": "perspective", "perspective": { "yfov": 0.7853982, "znear": 0.1 } }],
                  "nodes": [{ "children": [1, 2] }, { {{node}}, "extras": { "tag": "MainCamera" } }, { {{node}} }] }
                """
            )
        );
        // The file gives the angle in radians, 0.7853982, which is 45 degrees.
        Assert.Equal(45, root.Children[0].Need<Camera>().FieldOfView, 3);
        // A glTF camera looks along its own -z. Turned by 30 degrees that is (-0.5, 0, -0.866) in
        // the file, and so (0.5, 0, -0.866) here.
        var inFile = Vector3.Transform(-Vector3.UnitZ, turn);
        var here = root.Children[0].Forward;
        Assert.Equal(-inFile.X, here.X, 4);
        Assert.Equal(inFile.Z, here.Z, 4);
        // The second node has no MainCamera tag and gets no Camera.
        Assert.Null(root.Children[1].Get<Camera>());
    }

    [Fact]
    public void A_scale_of_the_model_is_kept_below_the_templates_own()
    {
        var root = Root(
            new Glb().Build(
                """
                { "nodes": [{ "name": "m", "scale": [0.01, 0.01, 0.01], "translation": [1, 0, 0], "extras": { "tag": "SceneObject", "scale": 7, "components": [{ "type": "BoxCollider", "centre": [0, 50, 0], "size": [200, 100, 100] }] } }] }
                """
            )
        );
        // The extras' scale goes to the root and the node's own scale to a child below it, so
        // neither overwrites the other.
        Assert.Equal((new Vector3(7), new Vector3(0.01f)), (root.LocalScale, root.Children[0].LocalScale));
        // There is one product, with its size.
        Assert.Equal(("SceneObject", ""), (root.Tag, root.Children[0].Tag));
        // The box sits on the root, so the node's scale and place are worked into it: 50 times
        // 0.01 gives the height 0.5, the place 1 is mirrored to -1, and 200 times 0.01 gives the
        // width 2. The root's 7 is not included.
        Assert.Equal((new Vector3(-1, 0.5f, 0), new Vector3(2, 1, 1)), (root.Need<BoxCollider>().Centre, root.Need<BoxCollider>().Size));
    }

    [Fact]
    public void Quantised_interleaved_and_sparse_data_give_the_same_corners()
    {
        var glb = new Glb();
        // Each row has three numbers and a filler of 99, which would spoil the corners if the
        // stride of 8 bytes were ignored. The largest short stands for 1 once it is normalised.
        byte[] rows =
        [
            .. new short[] { 0, 0, 0, 99, short.MaxValue, 0, 0, 99, 0, short.MaxValue, 0, 99 }.SelectMany(BitConverter.GetBytes),
        ];
        var packed = glb.Accessor("VEC3", 5122, 3, glb.View(rows, stride: 8), """{ "normalized": true }""");
        // The numbers of the corners that the sparse accessor replaces. Corner 0 is not among
        // them.
        var places = glb.View([1, 2]);
        var values = glb.View(MemoryMarshal.AsBytes(triangle.AsSpan(3)));
        // Without a view the corners start as zeros, so corner 0 is right already and only the
        // last two of the triangle are stored.
        var sparse = glb.Accessor(
            "VEC3",
            5126,
            3,
            null,
            $$"""{ "sparse": { "count": 2, "indices": { "bufferView": {{places}}, "componentType": 5121 }, "values": { "bufferView": {{values}} } } }"""
        );
        // Both forms must give the same list. The file's (1, 0, 0) is mirrored to (-1, 0, 0) and
        // comes last, because the triangle was turned.
        foreach (var accessor in new[] { packed, sparse })
            Assert.Equal(
                [new(0, 0, 0), new(0, 1, 0), new(-1, 0, 0)],
                Shape(glb, $$"""{ "attributes": { "POSITION": {{accessor}} } }""").Mesh.Positions
            );
    }

    [Fact]
    public void Parts_share_corners_and_strips_and_fans_become_triangles_of_the_same_side()
    {
        var glb = new Glb();
        // The four corners of a square, numbered row by row, so corner 3 lies opposite corner 0.
        var positions = glb.Floats(3, 0, 0, 0, 1, 0, 0, 0, 1, 0, 1, 1, 0);
        var normals = glb.Floats(3, 0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1);
        var attributes = $$"""{ "POSITION": {{positions}}, "NORMAL": {{normals}} }""";
        // One mesh with a plain triangle, a strip (mode 5), a fan (mode 6) and lines (mode 1). The
        // fan goes round the square as 0, 1, 3, 2.
        var (mesh, materials) = Shape(
            glb,
            $$"""
            { "attributes": {{attributes}}, "indices": {{glb.Order(0, 1, 2)}}, "material": 1 },
            { "attributes": {{attributes}}, "mode": 5 },
            { "attributes": {{attributes}}, "mode": 6, "indices": {{glb.Order(0, 1, 3, 2)}}, "material": 0 },
            { "attributes": {{attributes}}, "mode": 1 }
            """,
            """, "materials": [{ "name": "a" }, { "name": "b" }]"""
        );
        // The parts name the same accessors, so the four corners are stored once and not for each
        // part.
        Assert.Equal(4, mesh.Positions.Length);
        // The strip and the fan over four corners make two triangles each, or six indices. Lines
        // make no part, so there are three parts for four primitives.
        Assert.Equal([3, 6, 6], mesh.Parts.Select(part => part.Length));
        // Materials follow the order of the parts and not that of the file. The strip names none
        // and gets one made for it.
        Assert.Equal(["b", "Material 0", "a"], materials.Select(material => material.Name));
        // In a strip every second triangle runs the other way. Taken plainly, 1, 2, 3 would face
        // away from 0, 1, 2, and its z here would have the opposite sign.
        foreach (var part in mesh.Parts)
            for (var i = 0; i < part.Length; i += 3)
                Assert.True(
                    Vector3
                        .Cross(mesh.Positions[part[i + 1]] - mesh.Positions[part[i]], mesh.Positions[part[i + 2]] - mesh.Positions[part[i]])
                        .Z > 0
                );
    }

    [Fact]
    public void Surfaces_seen_from_both_sides_get_a_back()
    {
        var glb = new Glb();
        var (mesh, _) = Shape(
            glb,
            $$"""{ "attributes": { "POSITION": {{glb.Floats(3, triangle)}} }, "material": 0 }""",
            """, "materials": [{ "doubleSided": true }]"""
        );
        // One triangle in the file gives six indices, three for each side.
        Assert.Equal(6, mesh.Parts[0].Length);
        // The sides need normals of their own, or the back would be lit like the front.
        Assert.Equal(2, mesh.Parts[0].Chunk(3).Select(corners => mesh.Normals[corners[0]].Z).Distinct().Count());
        // On each side the winding has to agree with the normal, so the back is also wound the
        // other way.
        foreach (var corners in mesh.Parts[0].Chunk(3))
            Assert.Equal(
                mesh.Normals[corners[0]],
                Vector3.Normalize(
                    Vector3.Cross(
                        mesh.Positions[corners[1]] - mesh.Positions[corners[0]],
                        mesh.Positions[corners[2]] - mesh.Positions[corners[0]]
                    )
                )
            );
    }

    [Fact]
    public void Pictures_lie_where_the_file_puts_them()
    {
        var glb = new Glb();
        glb.Image("oak", Pictures.EncodePng(new Texture(2, 2, new byte[16])));
        // The first set holds only nines, so a reader that ignores texCoord 1 gets a result far
        // from the expected one.
        var uvs = (glb.Floats(2, 9, 9, 9, 9, 9, 9), glb.Floats(2, 0, 0, 0.5f, 0, 0, 0.25f));
        // The last corner's red, 0.2140411, is a linear value that equals 0.5 in sRGB.
        var primitive =
            $$"""{ "material": 0, "attributes": { "POSITION": {{glb.Floats(3, triangle)}}, "TEXCOORD_0": {{uvs.Item1}}, "TEXCOORD_1": {{uvs.Item2}}, "COLOR_0": {{glb.Floats(3, 1, 1, 1, 0, 0, 0, 0.2140411f, 0, 0)}} } }""";
        (Mesh, Material) Read(string transform)
        {
            // Only the picture's transform differs between the two calls; shape, colours and
            // numbers stay the same.
            var (mesh, materials) = Shape(
                glb,
                primitive,
                $$"""
                , "textures": [{ "source": 0 }], "materials": [{ "name": "oak", "alphaMode": "MASK", "alphaCutoff": 0.3, "pbrMetallicRoughness": { "baseColorFactor": [0.2140411, 1, 1, 0.5], "metallicFactor": 0, "roughnessFactor": 0.25,
                  "baseColorTexture": { "index": 0, "texCoord": 1, "extensions": { "KHR_texture_transform": { {{transform}} } } } } }]
                """
            );
            return (mesh, materials[0]);
        }

        var (mesh, material) = Read(""" "scale": [2, 4], "offset": [0.1, 0.2] """);
        var slot = material.GetTexture("_MainTex");
        Assert.Equal("oak", slot.Texture!.Name);
        // Triangles were turned, so the file's last corner comes second. The drawer takes the picture's row at the negated sum.
        var at = mesh.Uvs[1] * slot.Scale + slot.Offset;
        // The last corner has (0, 0.25) in the second set: 0 times 2 plus 0.1 is 0.1, and 0.25
        // times 4 plus 0.2 is 1.2.
        Assert.Equal((0.1f, 1.2f), (at.X, -at.Y));
        // Corner colours are linear in the file and sRGB here. Index 1 is the file's last corner,
        // as above.
        Assert.Equal(0.5f, mesh.Colours[1].R, 3);
        Assert.Equal(0.5f, material.Colour.R, 3);
        // MASK gives mode 1 with the file's cutoff, and gloss is one minus roughness: 1 - 0.25 =
        // 0.75.
        Assert.Equal(
            (1, 0.3f, 0.75f, 0),
            (material.GetNumber("_Mode"), material.GetNumber("_Cutoff"), material.GetNumber("_Glossiness"), material.GetNumber("_Metallic"))
        );

        // A quarter turn: u' = v and v' = −u, by the extension's own matrix.
        (mesh, material) = Read($""" "rotation": {MathF.PI / 2}, "scale": [2, 4] """);
        slot = material.GetTexture("_MainTex");
        // Index 2 is the file's second corner, (0.5, 0).
        at = mesh.Uvs[2] * slot.Scale + slot.Offset;
        Assert.Equal(0, at.X, 4);
        // The scale comes before the turn: (0.5, 0) becomes (1, 0) and then (0, -1). The other way
        // round the result would be -2.
        Assert.Equal(-1, -at.Y, 4);
    }

    [Fact]
    public void Layered_materials_get_gloss_where_the_file_has_roughness()
    {
        var glb = new Glb();
        // Each of the 256 pixels has 200 in green, the channel where glTF keeps roughness, and 255
        // in blue, where it keeps metalness.
        glb.Image(
            "rough",
            Pictures.EncodePng(new Texture(16, 16, [.. Enumerable.Range(0, 256).SelectMany(_ => new byte[] { 0, 200, 255, 255 })]))
        );
        var material = Read(
            glb.Build(
                """
                { "textures": [{ "source": 0 }], "materials": [{ "name": "oak", "extras": { "shader": "LayeredPBR", "properties": { "_EnvReflectionStrength": 0.4 } },
                  "pbrMetallicRoughness": { "metallicFactor": 0.5, "metallicRoughnessTexture": { "index": 0 } } }] }
                """
            )
        ).Materials[0];
        // Gloss is the reverse of roughness, 255 - 200 = 55, give or take 3.
        Assert.Equal(55, material.GetTexture("_GlossMap").Texture!.Pixels[0], 3.0);
        // The metallic factor is taken over, the smoothness strength is 1 as no roughness factor
        // is given, and the last number comes from the extras.
        Assert.Equal(
            (0.5f, 1, 0.4f),
            (
                material.GetNumber("_MetallicStrength"),
                material.GetNumber("_SmoothnessStrength"),
                material.GetNumber("_EnvReflectionStrength")
            )
        );
    }

    [Fact]
    public void The_same_picture_in_two_packages_is_one_texture()
    {
        // Builds and reads a new package each time. The name is always oak, so only the pixel's
        // last byte can tell two pictures apart.
        Texture Load(byte last)
        {
            var glb = new Glb();
            glb.Image("oak", Pictures.EncodePng(new Texture(1, 1, [1, 2, 3, last])));
            return Read(glb.Build("""{ "textures": [{ "source": 0 }], "materials": [{ "normalTexture": { "index": 0 } }] }"""))
                .Materials[0]
                .GetTexture("_NormalMap")
                .Texture!;
        }
        var first = Load(255);
        Assert.Same(first, Load(255));
        // One step of difference in one byte is enough for a texture of its own.
        Assert.NotSame(first, Load(254));
    }

    [Fact]
    public void A_file_that_is_all_text_loads_too()
    {
        var glb = new Glb();
        var json =
            $$"""{ "nodes": [{ "mesh": 0 }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": {{glb.Floats(3, triangle)}} } }] }] }""";
        // The three corners can only come from the data address in the JSON, as this form has no
        // binary chunk.
        Assert.Equal(3, Root(glb.BuildText(json)).Need<MeshRenderer>().Mesh!.Positions.Length);
    }

    [Fact]
    public void Edges_glow_and_openness_of_pictures_are_kept()
    {
        var glb = new Glb();
        glb.Image("p", Pictures.EncodePng(new Texture(2, 2, new byte[16])));
        // Two textures share one picture, but only the first has a sampler.
        var material = Read(
            glb.Build(
                """
                { "textures": [{ "source": 0, "sampler": 0 }, { "source": 0 }], "samplers": [{ "wrapS": 33071, "wrapT": 33648 }],
                  "materials": [{ "emissiveFactor": [1, 0, 0], "emissiveTexture": { "index": 0 }, "occlusionTexture": { "index": 1, "strength": 0.25 } }] }
                """
            )
        ).Materials[0];
        var (glow, openness) = (material.GetTexture("_EmissionMap"), material.GetTexture("_OcclusionMap"));
        // The two directions are kept apart: wrapS goes to Sides and wrapT to Ends.
        Assert.Equal((PictureEdge.Stays, PictureEdge.Mirrors), (glow.Sides, glow.Ends));
        // Without a sampler the picture repeats, even though the other slot uses the same picture
        // with different edges.
        Assert.Equal((PictureEdge.Repeats, PictureEdge.Repeats), (openness.Sides, openness.Ends));
        Assert.Equal(1, material.GetColour("_Emission").R, 4);
        Assert.Equal(0.25f, material.GetNumber("_OcclusionStrength"));
    }

    [Fact]
    public void Parts_grow_and_the_template_keeps_its_own_scale()
    {
        var glb = new Glb();
        // The width grows from 1 to 3 within one second while the other two axes stay at 1.
        var (times, sizes) = (glb.Floats(1, 0, 1), glb.Floats(3, 1, 1, 1, 3, 1, 1));
        var curtain = new World().Add(
            Root(
                glb.Build(
                    $$"""
                    { "nodes": [{ "name": "curtain", "extras": { "scale": 7 } }], "scenes": [{ "nodes": [0] }],
                      "animations": [{ "name": "Aç", "samplers": [{ "input": {{times}}, "output": {{sizes}} }], "channels": [{ "sampler": 0, "target": { "node": 0, "path": "scale" } }] }] }
                    """
                )
            )
        );
        // Starting at 0.5 must set the pose at once, since no frame is run before the check.
        curtain.Need<MovingParts>().Play("Aç", start: 0.5f);
        // Halfway between 1 and 3 is 2. The movement acts on the child, or it would replace the
        // template's 7.
        Assert.Equal((new Vector3(7), new Vector3(2, 1, 1)), (curtain.LocalScale, curtain.Children[0].LocalScale));
    }

    [Fact]
    public void Movements_play_on_copies_forwards_and_backwards()
    {
        var glb = new Glb();
        // From no turn to a quarter turn about y, as quaternions with w last.
        var (times, turns) = (glb.Floats(1, 0, 1), glb.Floats(4, 0, 0, 0, 1, 0, 0.70710677f, 0, 0.70710677f));
        var template = Root(
            glb.Build(
                $$"""
                { "nodes": [{ "name": "door", "children": [1] }, { "name": "leaf" }], "scenes": [{ "nodes": [0] }],
                  "animations": [{ "name": "Kapat", "samplers": [{ "input": {{times}}, "output": {{turns}} }], "channels": [{ "sampler": 0, "target": { "node": 1, "path": "rotation" } }] }] }
                """
            )
        );
        var world = new World();
        var door = world.Add(template.Copy());
        var moving = door.Need<MovingParts>();
        // A speed of -1 from the end plays the movement backwards.
        moving.Play("Kapat", -1, moving.Movements[0].Length);
        // The file's turn of +90 degrees becomes -90 in the mirrored space, which reads as 270.
        Assert.Equal(270, door.Children[0].LocalAngles.Y);
        for (var i = 0; i < 3; i++)
            world.Frame(0.25);
        // After three quarters of the second a quarter of the turn is left: -22.5 degrees, or
        // 337.5.
        Assert.InRange(door.Children[0].LocalAngles.Y, 330, 345);
        for (var i = 0; i < 3; i++)
            world.Frame(0.25);
        // Six frames add up to 1.5 seconds, past the start of the movement, so it must stop there
        // and not run on or begin again.
        Assert.False(moving.Playing);
        Assert.Equal(0, door.Children[0].LocalAngles.Y);
        // The movement played on a copy, and the template must not have turned with it.
        Assert.Equal(0, template.Children[0].LocalAngles.Y);
    }
}
