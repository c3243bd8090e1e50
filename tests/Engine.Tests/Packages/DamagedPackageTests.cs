/*
 * Feeds the package reader with files that are cut short, altered at random, hostile or very
 * large, and checks that it refuses them with a PackageException or finishes within a limit. Most
 * tests build a file with Glb and pass it to Read, which throws the content away because only the
 * outcome matters. Good supplies the valid file that the first two tests damage. The later tests
 * bound what a file may cost in memory and time.
 */
using Engine.Tests.Storage;

namespace Engine.Tests.Packages;

public class DamagedPackageTests
{
    /// <summary>
    /// Uses a fresh budget for each file, so what one file takes does not count against the next.
    /// </summary>
    static void Read(ReadOnlyMemory<byte> file)
    {
        using var budget = new MemoryBudget();
        PackageContent.Read(file, new ComponentTypes(), budget);
    }

    /// <summary>
    /// Touches many parts of the format at once, so that damage can land in any of them: picture,
    /// material, components, movement and mesh. The calls inside the text run from left to right
    /// and add their data before Build sees it. The accessors therefore get the numbers 0 for
    /// times, 1 for places, 2 for corner order, 3 for positions and 4 for picture coordinates.
    /// </summary>
    static byte[] Good(out Glb glb)
    {
        glb = new Glb();
        // Four by four pixels of four bytes make the 64.
        glb.Image("p", Pictures.EncodePng(new Texture(4, 4, new byte[64])));
        return glb.Build(
            $$"""
            { "textures": [{ "source": 0 }], "materials": [{ "doubleSided": true, "pbrMetallicRoughness": { "baseColorTexture": { "index": 0 } } }],
              "nodes": [{ "name": "a", "mesh": 0, "children": [1], "extras": { "scale": 7, "components": [{ "type": "BoxCollider", "size": [1, 2, 3] }] } }, { "rotation": [0, 1, 0, 0] }],
              "scenes": [{ "nodes": [0] }], "animations": [{ "samplers": [{ "input": {{glb.Floats(1, 0, 1)}}, "output": {{glb.Floats(
                3,
                0,
                0,
                0,
                1,
                1,
                1
            )}} }], "channels": [{ "sampler": 0, "target": { "node": 1, "path": "translation" } }] }],
              "meshes": [{ "primitives": [{ "material": 0, "indices": {{glb.Order(0, 1, 2)}}, "attributes": { "POSITION": {{glb.Floats(
                3,
                0,
                0,
                0,
                1,
                0,
                0,
                0,
                1,
                0
            )}}, "TEXCOORD_0": {{glb.Floats(2, 0, 0, 1, 0, 0, 1)}} } }] }] }
            """
        );
    }

    [Fact]
    public void A_file_that_ends_too_early_is_refused_wherever_it_ends()
    {
        var good = Good(out _);
        // The whole file must load, or the refusals below would prove nothing about its length.
        Read(good);
        // Steps of three drift against the four-byte alignment of the file, so the cuts fall
        // before, inside and after aligned numbers.
        for (var length = 0; length < good.Length; length += 3)
            Assert.Throws<PackageException>(() => Read(good.AsMemory(0, length)));
    }

    [Fact]
    public void Whatever_is_wrong_ends_in_one_kind_of_error()
    {
        var good = Good(out _);
        // The fixed seed makes the same damage in each run, so a failure can be repeated.
        var random = new Random(7);
        var quiet = Log.Quiet;
        // A process-wide switch judging by its use on the type, so its former value is put back
        // after the rounds.
        Log.Quiet = true;
        for (var round = 0; round < 4000; round++)
        {
            var bad = (byte[])good.Clone();
            // One to three bytes change in a round. The first 12 bytes, the file header, stay
            // whole so that the damage reaches the content. Digits and minus signs are favoured
            // because they often leave the JSON readable but make its numbers wrong.
            for (var i = random.Next(1, 4); i > 0; i--)
                bad[random.Next(12, bad.Length)] = random.Next(3) switch
                {
                    0 => (byte)random.Next(256),
                    1 => (byte)('0' + random.Next(10)),
                    _ => (byte)'-',
                };
            // Damage may leave a readable file, so success is accepted. Any exception other than
            // PackageException escapes and fails the test.
            try
            {
                Read(bad);
            }
            catch (PackageException) { }
        }
        Log.Quiet = quiet;
    }

    static string Often(string item, int times) => string.Join(",", Enumerable.Repeat(item, times));

    /// <summary>
    /// Makes a line of nodes, each the parent of the next, and one empty node at the end: a length
    /// of 2 gives nodes 0 to 2, where 0 holds 1 and 1 holds 2.
    /// </summary>
    static string Chain(int length) =>
        string.Join(",", Enumerable.Range(1, length).Select(next => $$"""{ "children": [{{next}}] }""")) + ", {}";

    /// <summary>
    /// Pairs a piece of the expected message with the JSON that causes it. The memory cases are
    /// small files that ask for much: 33,000,000 corners of 12 bytes are 396 MB, and two attributes
    /// name them, which makes 792 MB. A name of 500,000 letters under 1000 scenes stands for 500
    /// million letters, and 2000 scenes with 2000 channels make 4 million pairs. The count of
    /// 4,000,000,000 is also more than an int can hold.
    /// </summary>
    public static TheoryData<string, string> Hostile =>
        new()
        {
            { "belongs to two", """{ "nodes": [{ "children": [1] }, { "children": [0] }], "scenes": [{ "nodes": [0] }] }""" },
            { "belongs to two", """{ "nodes": [{ "children": [0] }], "scenes": [{ "nodes": [0] }] }""" },
            { "too deeply", $$"""{ "nodes": [{{Chain(5000)}}], "scenes": [{ "nodes": [0] }] }""" },
            {
                "too much memory",
                """{ "nodes": [{ "mesh": 0 }], "accessors": [{ "componentType": 5126, "type": "VEC3", "count": 4000000000 }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0 } }] }] }"""
            },
            {
                "too much memory",
                """{ "nodes": [{ "mesh": 0 }], "accessors": [{ "componentType": 5126, "type": "VEC3", "count": 33000000 }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0, "NORMAL": 0 } }] }] }"""
            },
            {
                "too much memory",
                $$"""{ "nodes": [{ "name": "{{new string('x', 500_000)}}" }], "scenes": [{{Often("""{ "nodes": [0] }""", 1000)}}] }"""
            },
            {
                "too much memory",
                $$"""{ "nodes": [{ "extras": { "components": [{ "type": "WorldText", "content": "{{new string('x', 500_000)}}" }] } }], "scenes": [{{Often("""{ "nodes": [0] }""", 1000)}}] }"""
            },
            {
                "too much memory",
                $$"""{ "nodes": [{}], "scenes": [{{Often("""{ "nodes": [0] }""", 2000)}}], "animations": [{ "channels": [{{Often("""{ "target": { "node": 0 } }""", 2000)}}] }] }"""
            },
            {
                "outside",
                """{ "nodes": [{ "mesh": 0 }], "accessors": [{ "componentType": 5126, "type": "VEC3", "count": 3, "bufferView": 0 }], "bufferViews": [{ "buffer": 0, "byteOffset": 1, "byteLength": 9000 }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0 } }] }] }"""
            },
            {
                "other files",
                """{ "nodes": [{ "mesh": 0 }], "accessors": [{ "componentType": 5126, "type": "VEC3", "count": 3, "bufferView": 0 }], "bufferViews": [{ "buffer": 0, "byteLength": 36 }], "buffers": [{ "byteLength": 36, "uri": "../../etc/passwd" }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0 } }] }] }"""
            },
            {
                "other files",
                """{ "textures": [{ "source": 0 }], "images": [{ "uri": "http://127.0.0.1/x.png" }], "materials": [{ "normalTexture": { "index": 0 } }] }"""
            },
            { "KHR_draco_mesh_compression", """{ "extensionsRequired": ["KHR_draco_mesh_compression"] }""" },
            {
                "KHR_draco_mesh_compression",
                """{ "nodes": [{ "mesh": 0 }], "accessors": [{ "componentType": 5126, "type": "VEC3", "count": 3 }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0 }, "extensions": { "KHR_draco_mesh_compression": {} } }] }] }"""
            },
            {
                "EXT_meshopt_compression",
                """{ "nodes": [{ "mesh": 0 }], "accessors": [{ "componentType": 5126, "type": "VEC3", "count": 3, "bufferView": 0 }], "bufferViews": [{ "buffer": 1, "byteLength": 36 }], "buffers": [{ "byteLength": 0 }, { "byteLength": 36, "extensions": { "EXT_meshopt_compression": { "fallback": true } } }], "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0 } }] }] }"""
            },
            { "glTF 2.1", """{ "asset": { "version": "2.1", "minVersion": "2.1" } }""" },
            { "skins", """{ "nodes": [{ "skin": 0 }] }""" },
            { "morph targets", """{ "nodes": [{ "mesh": 0 }], "meshes": [{ "weights": [0.5], "primitives": [] }] }""" },
            { "glTF 2.0", """{ "asset": { "version": "1.0" } }""" },
        };

    [Theory, MemberData(nameof(Hostile))]
    public void Hostile_and_unsupported_files_are_refused_with_the_reason(string reason, string json)
    {
        // Counts everything this thread allocates, even what is collected later, so Read has to
        // run on the same thread. Building the file is included.
        var before = GC.GetAllocatedBytesForCurrentThread();
        var error = Assert.Throws<PackageException>(() => Read(new Glb().Build(json)));
        Assert.Contains(reason, error.Message);
        // The limit is 600 MiB, or 629,145,600 bytes: a refusal must come before the memory is
        // taken, not after.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 600L << 20);
    }

    [Fact]
    public async Task Many_objects_with_many_movements_are_read_at_once()
    {
        // A search through all nodes for each movement would take 20,000 times 20,000, or 400
        // million, steps.
        var json = $$"""{ "nodes": [{{Often("{}", 20_000)}}], "animations": [{{Often("""{ "channels": [{}] }""", 20_000)}}] }""";
        // Read blocks, so it runs on another thread and the test can give up after a minute.
        await Task.Run(() => Read(new Glb().Build(json))).WaitAsync(TimeSpan.FromMinutes(1));
    }

    /// <summary>
    /// Its array is filled from the JSON member of the same name, once the type is added to
    /// ComponentTypes.
    /// </summary>
    sealed class Clothes : Component
    {
        public Material[] All = [];
    }

    [Fact]
    public async Task Many_materials_that_a_component_names_are_found_at_once()
    {
        const int Count = 30_000;
        var materials = string.Join(",", Enumerable.Range(0, Count).Select(i => $$"""{ "name": "m{{i}}" }"""));
        // Each of the 30,000 entries names the last material, the worst case for a search from the
        // front: 900 million comparisons in all.
        var json =
            $$"""{ "materials": [{{materials}}], "nodes": [{ "extras": { "components": [{ "type": "Clothes", "All": [{{Often($$"""{ "material": "m{{Count - 1}}" }""", Count)}}] }] } }] }""";
        await Task.Run(() =>
            {
                using var budget = new MemoryBudget();
                PackageContent.Read(new Glb().Build(json), new ComponentTypes().Add<Clothes>(), budget);
            })
            .WaitAsync(TimeSpan.FromMinutes(1));
    }

    [Fact]
    public void A_small_picture_file_cannot_ask_for_a_huge_picture()
    {
        var glb = new Glb();
        // The picture is reached from the material through texture 0 and image 0. The refusal must
        // name the size given here.
        glb.Image("bomb", PictureFile.Png(60_000, []));
        var error = Assert.Throws<PackageException>(() =>
            Read(glb.Build("""{ "textures": [{ "source": 0 }], "materials": [{ "normalTexture": { "index": 0 } }] }"""))
        );
        Assert.Contains("60000", error.Message);
    }
}
