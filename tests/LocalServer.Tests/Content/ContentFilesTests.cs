/*
 * Starts a small web application that has just the routes of ContentFiles and asks it for files,
 * texts and addresses that must not work. xUnit creates a new instance for each test and calls
 * InitializeAsync before it, so each test has its own application, port and temporary folder.
 * Afterwards DisposeAsync stops the application before Dispose deletes the folder.
 */
using System.Net;
using LocalServer.Content;
using LocalServer.Packing;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.Logging;

namespace LocalServer.Tests.Content;

public sealed class ContentFilesTests : IAsyncLifetime, IDisposable
{
    readonly ContentCopy content = new();
    /// <summary>
    /// Both fields are set in InitializeAsync, which runs before the test method.
    /// </summary>
    WebApplication app = null!;
    HttpClient client = null!;

    public async Task InitializeAsync()
    {
        // Port 0 lets the system choose a free port; the real address can be read from app.Urls
        // only after the start.
        var builder = WebApplication.CreateBuilder(["--urls", "http://127.0.0.1:0"]);
        builder.Logging.ClearProviders();
        app = builder.Build();
        // The routes get the full content folder, while the PackageStore gets the copy with its
        // tiny pictures and a folder under the same Root, which is deleted with it.
        ContentFiles.Map(app, ContentFolder.Find(), new PackageStore(content.Folder, Path.Combine(content.Root, "packages")));
        await app.StartAsync();
        client = new HttpClient { BaseAddress = new Uri(app.Urls.Single()) };
    }

    public async Task DisposeAsync() => await app.DisposeAsync();

    public void Dispose() => content.Dispose();

    [Fact]
    public async Task Addresses_are_answered_in_any_letter_case_with_or_without_a_query()
    {
        await Answers("/Bundles/Android/Translation.txt?p=17", "text/plain", "[");
        await Answers("/bundles/ANDROID/dokular.txt", "text/plain", "Mobilya yüzeyleri");
        await Answers("/Bundles/Android/standartpaketler/standart.txt", "text/plain", "temel-");
        await Answers("/Bundles/Android/100/katalog.txt", "text/plain", "atolye-");
        await Answers("/Bundles/Android/100/atolye.VN", "model/gltf-binary", "glTF");
        await Answers("/Bundles/onizleme/Kanepe_Uclu.jpg", "image/jpeg", "JFIF");
        await Answers("/Bundles/Android/sahne_salon_kiyi.jpg?p=3", "image/jpeg", "JFIF");
        await Answers("/Bundles/Android/ZAV/doku/Designer_high%20gloss%20d%C3%BCz.VN", "model/gltf-binary", "glTF");
        await Answers($"/furnitureapptextures/{Article.WalnutPanel}.jpg", "image/jpeg", "JFIF");
        // The address ends in .png, yet a JPEG is expected: the type follows the data and not the
        // name.
        await Answers($"/Bundles/Android/doku/yatak_ruya/zemin/{Article.WalnutPlanks}.png?p=9", "image/jpeg", "JFIF");
        // This address with api=1 answers JSON, while the page below answers HTML.
        await Answers("/tr?api=1&f=json", "application/json", "trends");
        await Answers("/EN/ocakbasi", "text/html", "<h1>");

        // Compares status and media type in one step, then looks for a piece of the content. For
        // binary files that is a marker such as glTF or JFIF, which stays readable when the bytes
        // are decoded as text.
        async Task Answers(string address, string type, string holds)
        {
            using var reply = await client.GetAsync(address);
            Assert.Equal((HttpStatusCode.OK, type), (reply.StatusCode, reply.Content.Headers.ContentType?.MediaType));
            Assert.Contains(holds, await reply.Content.ReadAsStringAsync());
        }
    }

    [Fact]
    public async Task Texts_name_the_address_by_which_the_server_was_asked()
    {
        // The Host header differs from the address that is really called, so the text shows which
        // of the two the server writes into its links.
        using var request = new HttpRequestMessage(HttpMethod.Get, "/tr?api=1&f=json") { Headers = { Host = "venmora.test:81" } };

        var text = await (await client.SendAsync(request)).Content.ReadAsStringAsync();

        Assert.Contains("http://venmora.test:81/Bundles/onizleme/", text);
        Assert.DoesNotContain("{host}", text);
    }

    [Theory]
    [InlineData($"/Bundles/Android/ZAV/doku/{Article.ClayPaint}.VN")]
    [InlineData("/Bundles/Android/version.txt")]
    [InlineData($"/Bundles/onizleme/{Article.ClayPaint}.jpg")]
    public async Task What_the_caller_has_already_is_not_sent_again(string address)
    {
        using var first = await client.GetAsync(address);
        // The tag of the first reply is sent back; a tag that changed between two equal requests
        // would bring the whole file again.
        using var request = new HttpRequestMessage(HttpMethod.Get, address) { Headers = { IfNoneMatch = { first.Headers.ETag! } } };

        using var second = await client.SendAsync(request);

        Assert.Equal(HttpStatusCode.NotModified, second.StatusCode);
    }

    /// <summary>
    /// Slashes are encoded because a plain ".." would be resolved by the client before sending. The
    /// cases cover missing files, paths that climb out of the folder and a null character.
    /// </summary>
    [Theory]
    [InlineData("/Bundles/Android/yok.txt")]
    [InlineData("/Bundles/Android/ZAV/nesne/yok.VN")]
    [InlineData("/Bundles/Android/..%2f..%2f..%2fproducts.json")]
    [InlineData("/Bundles/Android/..%2fsources.txt%00.VN")]
    [InlineData("/tr/..%2fen")]
    public async Task Nothing_else_can_be_reached(string address)
    {
        using var reply = await client.GetAsync(address);

        // Either status will do, since a malformed path may be rejected before a route looks for
        // the file.
        Assert.True(reply.StatusCode is HttpStatusCode.NotFound or HttpStatusCode.BadRequest, $"{reply.StatusCode}");
    }
}
