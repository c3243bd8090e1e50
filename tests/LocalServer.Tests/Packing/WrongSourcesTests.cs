/*
 * Spoils one source in a copy of the content and checks that packing refuses it with a message
 * that names what is wrong. xUnit makes a new instance for each test case, so each works on a copy
 * of its own. A test edits the files first and calls Refused afterwards, because the lists are
 * loaded from the folder there.
 */
using System.Text.Json.Nodes;
using LocalServer.Packing;
using LocalServer.Tests.Content;

namespace LocalServer.Tests.Packing;

/// <summary>What doesn't fit is refused with a reason that names it.</summary>
public sealed class WrongSourcesTests : IDisposable
{
    const string Code = "alt_dolap_40";

    readonly ContentCopy content = new();

    public void Dispose() => content.Dispose();

    [Theory]
    [InlineData(Code, "parts/3/node", "\"kapak_orta\"", "kapak_orta")]
    [InlineData(Code, "parts/2/material", "\"tas_yok\"", "tas_yok")]
    [InlineData(Code, "sizeCm", "[16, 34, 24]", "40 × 87")]
    [InlineData("alt_dolap_80", "motion/0/axis", "\"rz\"", "rz")]
    public void A_list_that_differs_from_the_model(string code, string place, string wrong, string reason)
    {
        var file = content.At("products.json");
        var products = JsonNode.Parse(File.ReadAllText(file))!.AsArray();
        var path = place.Split('/');
        // Stops one step before the end, since the last step has to be assigned on its parent. For
        // parts/3/node this walks to element 3 of parts, where node is then replaced.
        var parent = path[..^1]
            .Aggregate(products.Single(p => (string)p!["code"]! == code)!, (node, step) =>
                int.TryParse(step, out var index) ? node[index]! : node[step]!
            );
        parent[path[^1]] = JsonNode.Parse(wrong);
        File.WriteAllText(file, products.ToJsonString());

        Assert.Contains(reason, Refused(code));
    }

    [Fact]
    public void A_model_cut_short()
    {
        var file = content.At("models", Code + ".glb");
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..5000]);

        Assert.Contains(Code, Refused(Code));
    }

    [Fact]
    public void A_material_without_its_picture()
    {
        File.WriteAllText(content.At("materials", "panel_adacayi", "normal.jpg"), "no picture");

        Assert.Contains("panel_adacayi", Refused(Code));
    }

    [Fact]
    public async Task One_wrong_model_does_not_keep_the_others_from_being_packed()
    {
        var products = JsonNode.Parse(File.ReadAllText(content.At("products.json")))!.AsArray();
        // Three products are enough here. DeepClone is needed because a JsonNode that already has
        // a parent can't be put into a second array.
        File.WriteAllText(
            content.At("products.json"),
            new JsonArray([
                .. products.Where(p => (string)p!["code"]! is Code or "alt_dolap_80" or "puf_yuvarlak").Select(p => p!.DeepClone()),
            ]).ToJsonString()
        );
        foreach (var list in (string[])["rooms/rooms.json", "finishes.json"])
            File.WriteAllText(content.At(list), "[]");
        File.Delete(content.At("models", Code + ".glb"));
        var store = new PackageStore(content.Folder, content.At("..", "packages"));

        var error = await Assert.ThrowsAsync<PackingException>(() => store.PackAllAsync());

        Assert.Equal($"Product {Code} has no model.", error.Message);
        // One package fewer than the list holds: the others must be on disk although PackAllAsync
        // threw.
        Assert.Equal(
            new PackageList(new ContentLists(content.Folder)).All.Count - 1,
            Directory.EnumerateFiles(content.At("..", "packages"), "*.VN", SearchOption.AllDirectories).Count()
        );
    }

    string Refused(string code) =>
        Assert
            .Throws<PackingException>(() => new PackageList(new ContentLists(content.Folder)).Find($"ZAV/nesne/{code}.VN")!.Build())
            .Message;
}
