/*
 * Checks the CML text format and the document built from it: parsing, writing, storing, moving
 * among nodes and reading typed fields. Read and Of turn short texts into a CML document, whose
 * nodes hold named fields and loose lines of text. A node's id is its place in the document, so
 * inserting, removing and joining renumber the nodes, and a current node moves along with these
 * changes. The last tests cover copies of single nodes and the Encoder helpers.
 */
using System.Drawing;
using System.Numerics;
using Engine;
using Venmora.SignInKit;

namespace Venmora.Tests.SignInKit;

public class DocumentTests
{
    /// <summary>
    /// Drops the answer of ParseFile, so a text that cannot be parsed shows up as an empty document
    /// and not as an error here.
    /// </summary>
    static CML Read(string text)
    {
        var document = new CML();
        document.ParseFile(text);
        return document;
    }

    /// <summary>Nodes by their types alone, as "A B C".</summary>
    static CML Of(string types) => Read(string.Concat(types.Split(' ').Select(type => $"<{type}>\n")));

    [Theory]
    [InlineData("a://b // c", "a://b")]
    [InlineData("x:///y", "x:/")]
    [InlineData("// all", null)]
    [InlineData("[]b", "[]b")]
    [InlineData("[b", "[b")]
    [InlineData("]", "]")]
    [InlineData("<>", "<>")]
    [InlineData("[a]]b", "a=]b")]
    [InlineData("\t[a ] b //c\r", "a=b")]
    [InlineData("[a]1\n[b]2\n[a]3", "a=3;b=2")]
    [InlineData("< >\n[a]x", "a=x")]
    [InlineData("[u]https://venmora.example/a//b", "u=https://venmora.example/a")]
    public void A_line_is_a_field_a_text_or_a_comment(string line, string? read)
    {
        // The line "lost" comes before the first header and belongs to no node, so it must not
        // turn up in the result.
        var document = Read($"lost\n<T>\n{line}");
        var node = Assert.Single(document.Elements);
        // The parser gives a node an id field of its own, which would otherwise stand in front of
        // the expected fields.
        node.Remove("id");
        Assert.Equal(read ?? "", string.Join(';', node.defined.Select(field => $"{field.Key}={field.Value}").Concat(node.data)));
    }

    [Fact]
    public void A_header_brings_fields_along()
    {
        // What follows the header is split at semicolons and trimmed. A part with an equals sign
        // becomes a field, one without becomes text, and in "r=2=3" the part after the second sign
        // is lost.
        var node = Read("<LOGIN>p=1; q ; r=2=3").First!;
        Assert.Equal(["id", "p", "r"], node.Keys()!);
        Assert.Equal(["0", "1", "2"], node.Values()!);
        Assert.Equal(["q"], node.data);
    }

    [Fact]
    public void What_is_written_reads_the_same()
    {
        var document = Read("<LOGIN>\n[success]true\nline");
        const string written = "<LOGIN>\n\t[success]true\n\tline\n<CML Header>\n\t[Version]2\n";
        Assert.Equal(written, document.ToString());
        // The text read here already ends with the version header, so this also shows that writing
        // does not add a second one.
        Assert.Equal(written, Read(written).ToString());
        Assert.Equal(2, document.DocumentCMLVersion());
        Assert.Contains("\t[id]0\n", document.ToString(include_id: true));
        Assert.Equal("<CML Header>\n\t[Version]2\n", new CML().ToString());
        Assert.False(document.ParseFile(""));
        // An empty text is refused and leaves the document as it was. The two nodes are LOGIN and
        // the version header, which was added after parsing.
        Assert.Equal(2, document.Count);
    }

    [Fact]
    public void It_is_kept_in_files_and_on_the_device()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var _ = new DataFolder(folder).Values)
        {
            var document = Read("<A>\n[name]Çiğdem\n<B>");
            var file = Path.Combine(folder, "document.cml");
            document.SaveFile(file);
            document.Save("document");
            // Runs both ways back, by file path and by name on the device, into a fresh document.
            // The name in the text has Turkish letters, so a wrong encoding would show.
            foreach (var read in (Func<CML, bool>[])[copy => copy.OpenFile(file), copy => copy.Load("document")])
            {
                var copy = new CML();
                Assert.True(read(copy));
                Assert.Equal(document.ToString(), copy.ToString());
            }
            // Missing documents answer false and do not throw.
            Assert.False(new CML().Load("nothing"));
            Assert.False(new CML().LoadFile("nothing"));
        }
        TestFolder.Remove(folder);
    }

    /// <summary>
    /// A node's family reaches up to the next node of its own type. Its direct children are those
    /// of the type that follows it first: in "A B C B A" the first A has B at 1 and 3, while C at 2
    /// belongs to the B before it and appears just in the full list.
    /// </summary>
    [Theory]
    [InlineData(0, "1 3", "1 2 3")]
    [InlineData(1, "2", "2")]
    [InlineData(3, "4", "4")]
    [InlineData(4, "", "")]
    public void Children_stand_behind_their_parent(int parent, string children, string all)
    {
        var document = Of("A B C B A");
        // A node without children may answer null, which counts here as an empty list.
        Assert.Equal(children, string.Join(' ', document.Childreni(parent) ?? []));
        Assert.Equal(all, string.Join(' ', document.AllChildNodesi(parent) ?? []));
        document.PositionAtID(parent);
        Assert.Equal(document.Children(parent), document.Children());
    }

    [Fact]
    public void Ids_are_places_and_the_current_node_moves_when_its_own_goes()
    {
        var document = Of("A B C");
        document.PositionAtLastNode();
        document.RemoveCurrentNode();
        Assert.Equal("B", document.Node!.data_type);
        // The new node takes the place of the current one, B at 1, and becomes current itself; B
        // moves on to 2.
        document.InsertNode("X", "n=1");
        Assert.Equal(("X", 1), (document.Node.data_type, document.Node.ID));
        Assert.Equal(["A0", "X1", "B2"], document.Select(node => node.data_type + node.ID));
        Assert.True(document.PositionAtNextNode());
        Assert.False(document.PositionAtNextNode());
        // Place 7 lies beyond the three nodes, so nothing is inserted; the six nodes after Join
        // confirm it.
        Assert.False(document.InsertNode(7, "Y"));
        // Joining a document to itself must copy the three nodes it had at the start and not go on
        // with the copies. The new ids run on from 3 to 5.
        document.Join(document, CMLCopyMode.new_id);
        Assert.Equal(Enumerable.Range(0, 6), document.Select(node => node.ID));
        while (document.Count > 0)
            document.RemoveNode(0);
        Assert.Null(document.Node);
    }

    [Fact]
    public void Fields_are_found_and_read_by_their_kind()
    {
        var document = Read("<A>\n[success]false\n<B>\n[success]true\n<A>\n[success]false");
        Assert.Equal([0, 2], document.NodesWithField("success", "false")!.Select(node => node.ID));
        Assert.Equal(3, document.DataWithField("success")!.Count);
        // Values are compared with their case, and no match gives null, not an empty list.
        Assert.Null(document.NodesWithField("success", "False"));
        Assert.Equal([0], document.AllNodesOfTypei("A", stop: "B"));
        Assert.Equal(2, document.GetLastNodeOfTypei("A"));

        var node = new cmlData
        {
            ["yes"] = " TRUE ",
            ["one"] = "1",
            ["word"] = "x",
            ["v"] = "(1.5, 2, 3)",
            ["q"] = "(0, 0, 1, 0.5)",
            ["r"] = "(x:1.00, y:2.00, width:30.00, height:40.00)",
        };
        node.Setf("f", 0.1f);
        // Blanks and case do not matter for a true value, and "1" counts as one. Other words and
        // missing fields are false.
        Assert.Equal((true, true, false, false), (node.Bool("yes"), node.Bool("one"), node.Bool("word"), node.Bool("none")));
        Assert.Equal((0.1f, 0, 0), (node.Float("f"), node.Int("word"), node.Int("none")));
        // The number of parts must fit the type: four numbers are no vector and three are no
        // quaternion. The answer is then the neutral value, Zero or Identity, and not an
        // exception.
        Assert.Equal((new Vector3(1.5f, 2, 3), Vector3.Zero), (node.Vector("v"), node.Vector("q")));
        Assert.Equal((new Quaternion(0, 0, 1, 0.5f), Quaternion.Identity), (node.Quat("q"), node.Quat("v")));
        Assert.Equal((new RectangleF(1, 2, 30, 40), default), (node.Rect4("r"), node.Rect4("q")));
    }

    [Theory]
    [InlineData(CMLCopyMode.new_id, "9")]
    [InlineData(CMLCopyMode.old_id, "4")]
    [InlineData(CMLCopyMode.no_id, "")]
    public void A_copy_has_the_id_it_is_meant_to_have(CMLCopyMode mode, string id)
    {
        // The second argument counts just for new_id. With old_id the copy keeps 4, and with no_id
        // it has none, which reads as an empty text.
        var copy = new cmlData(4) { ["a"] = "b" }.Copy(mode, "9");
        Assert.Equal((id, "b"), (copy["id"], copy["a"]));
    }

    [Fact]
    public void Texts_travel_in_base64()
    {
        // The letter takes two bytes in UTF-8, hence one padding sign. Decoding skips line breaks
        // and blanks, but a sign outside the alphabet, as in a web page sent by mistake, throws.
        Assert.Equal("xZ4=", Encoder.Base64Encode("Ş"));
        Assert.Equal("Ş", Encoder.Base64Decode("xZ\r\n4 ="));
        Assert.Throws<FormatException>(() => Encoder.Base64Decode("<html>"));
        Assert.Equal("0cc175b9c0f1b6a831c399e269772661", Encoder.MD5("a"));
    }
}
