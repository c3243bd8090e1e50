using System.Text;

namespace Engine;

/// <summary>
/// A request that is under way from the moment it is made. With a body, even an empty one, it is a POST, else a GET. A routine waits
/// for it by yielding it. The reply can be read whatever its status was. Addresses often come from outside, so they lead to servers only.
/// </summary>
public sealed class HttpRequest : IWait
{
    /// <summary>Of a reply, as it is after unpacking.</summary>
    public const int MostBytes = 64 << 20;

    /// <summary>Of a picture that comes with the reply; larger ones are made smaller.</summary>
    const int LongestSide = 4096;

    static readonly TimeSpan usualPatience = TimeSpan.FromSeconds(100);

    readonly CancellationTokenSource stop = new();
    readonly TimeSpan patience;
    readonly int mostBytes;
    readonly byte[]? body;
    readonly KeyValuePair<string, string>[] headers;
    readonly Func<string, Task<string?>>? renew;
    readonly bool isFile,
        wantsPicture,
        once;
    byte[] bytes = [];
    Encoding encoding = Encoding.UTF8;
    Dictionary<string, string> replyHeaders = new(StringComparer.OrdinalIgnoreCase);
    Texture? picture;
    bool pictureRead;
    string? text;
    volatile float progress;
    volatile bool done;

    HttpRequest(
        string address,
        byte[]? body,
        IEnumerable<KeyValuePair<string, string>>? headers,
        bool isFile = false,
        bool wantsPicture = false,
        TimeSpan? patience = null,
        int mostBytes = MostBytes,
        Func<string, Task<string?>>? renew = null,
        bool once = false
    )
    {
        Address = address;
        this.body = body;
        this.renew = renew;
        this.headers = headers?.ToArray() ?? [];
        (this.isFile, this.wantsPicture, this.once) = (isFile, wantsPicture, once);
        (this.patience, this.mostBytes) = (patience ?? usualPatience, mostBytes);
        Network.Begin();
        Ended = Task.Run(Work);
    }

    /// <param name="patience">After such a silence the request has failed; 100 seconds if left out.</param>
    /// <param name="mostBytes">A larger reply is given up.</param>
    /// <param name="renew">Gives another "Authorization" for one that the server no longer accepts, or nothing. The request is sent once
    /// more with it.</param>
    /// <param name="once">The server does something that must not be done twice, so nobody asks again when its answer is lost.</param>
    public static HttpRequest Get(
        string address,
        IEnumerable<KeyValuePair<string, string>>? headers = null,
        TimeSpan? patience = null,
        int mostBytes = MostBytes,
        Func<string, Task<string?>>? renew = null,
        bool once = false
    ) => new(address, null, headers, patience: patience, mostBytes: mostBytes, renew: renew, once: once);

    /// <summary>
    /// As <see cref="Get"/>, with <see cref="Picture"/> decoded before the request is done, so that no frame waits for it.
    /// </summary>
    public static HttpRequest GetPicture(string address, IEnumerable<KeyValuePair<string, string>>? headers = null) =>
        new(address, null, headers, wantsPicture: true);

    /// <summary>A picture file of this device, read and decoded beside the main loop. Its path never comes from a server.</summary>
    public static HttpRequest ReadPicture(string path) => new(path, null, null, isFile: true, wantsPicture: true);

    /// <param name="renew">As in <see cref="Get"/>.</param>
    /// <param name="once">As in <see cref="Get"/>. Signing in, for one, does no harm when it is done twice.</param>
    public static HttpRequest Post(
        string address,
        byte[] body,
        IEnumerable<KeyValuePair<string, string>>? headers = null,
        Func<string, Task<string?>>? renew = null,
        bool once = true
    ) => new(address, body, headers, renew: renew, once: once);

    /// <summary>The text goes out in UTF-8.</summary>
    public static HttpRequest Post(
        string address,
        string body,
        IEnumerable<KeyValuePair<string, string>>? headers = null,
        Func<string, Task<string?>>? renew = null,
        bool once = true
    ) => Post(address, Encoding.UTF8.GetBytes(body), headers, renew, once);

    /// <summary>Without headers the form's own are sent.</summary>
    public static HttpRequest Post(
        string address,
        Form form,
        IEnumerable<KeyValuePair<string, string>>? headers = null,
        bool once = true
    ) => Post(address, form.Body, headers ?? form.Headers, once: once);

    public string Address { get; }

    /// <summary>What follows is complete once this is true.</summary>
    public bool Done => done;

    /// <summary>For work outside the frames; never fails itself.</summary>
    public Task Ended { get; }

    /// <summary>
    /// The share of the reply that has arrived, from 0 to 1; it stays 0 until the end where the server does not tell the length.
    /// </summary>
    public float Progress => progress;

    /// <summary>
    /// Empty after success. It begins with the status number where the server refused, else it tells what went wrong on the way.
    /// </summary>
    public string Error { get; private set; } = "";
    public bool Failed => Error.Length > 0;

    /// <summary>
    /// A web page came where none was asked for, as from a hotel's network before one has signed in there. Whatever its status says, nobody
    /// has done what was asked.
    /// </summary>
    public bool IsPage { get; private set; }

    /// <summary>The reply's status number, 0 without a reply.</summary>
    public int Status { get; private set; }

    /// <summary>Empty while there is no reply.</summary>
    public byte[] Bytes => done ? bytes : [];

    public string Text => !done ? "" : text ??= Decode();

    /// <summary>The reply as a picture; absent when it is none.</summary>
    public Texture? Picture
    {
        get
        {
            if (done)
                ReadPicture();
            return picture;
        }
    }

    /// <summary>By name, whatever its case. Headers sent several times are joined.</summary>
    public IReadOnlyDictionary<string, string> Headers => replyHeaders;

    /// <summary>Ends the request; it is then done and has failed.</summary>
    public void Cancel() => stop.Cancel();

    // What was to be sent is still meant, even when nobody waits for the reply any more.
    void IWait.Abandon()
    {
        if (body is null && !once)
            Cancel();
    }

    async Task Work()
    {
        try
        {
            if (isFile)
                await ReadFile(Address);
            else
                await SendAgain();
            if (Status == 401 && await Renewed())
            {
                // The refusal is no answer to what is asked now.
                (Status, bytes) = (0, []);
                await SendAgain();
            }
            if (wantsPicture)
                ReadPicture();
            progress = 1;
        }
        catch (OperationCanceledException) when (stop.IsCancellationRequested)
        {
            Error = "The request was cancelled.";
        }
        catch (Exception error)
        {
            Error = error is HttpRequestException { InnerException: { } inner } ? $"{error.Message} {inner.Message}" : error.Message;
            if (Error.Length == 0)
                Error = error.GetType().Name;
        }
        done = true;
        Network.End();
    }

    async Task<bool> Renewed()
    {
        var at = Array.FindIndex(headers, header => header.Key == "Authorization");
        if (renew is null || at < 0)
            return false;
        try
        {
            if (await renew(headers[at].Value).WaitAsync(patience, stop.Token) is not { } valid)
                return false;
            headers[at] = new("Authorization", valid);
            return true;
        }
        catch (TimeoutException)
        {
            return false;
        }
    }

    /// <summary>The server may close a connection that was kept from before just when the next question comes.</summary>
    async Task SendAgain()
    {
        try
        {
            await Send();
        }
        catch (HttpRequestException error) when (!once && Status == 0 && error.InnerException is IOException)
        {
            await Send();
        }
    }

    async Task Send()
    {
        if (!Uri.TryCreate(Address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            throw new ArgumentException("The address is neither http nor https.");
        using var message = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, uri);
        // Whatever has no content is repeated by itself when a kept connection ends.
        if (once || body is not null)
            message.Content = new ByteArrayContent(body ?? []);
        foreach (var (name, value) in headers)
            AddHeader(message, name, value);

        var refusal = "";
        var length = 0L;
        var arrived = new MemoryStream();
        await Network.Exchange(
            message,
            patience,
            stop.Token,
            reply =>
            {
                Status = (int)reply.StatusCode;
                if (Status >= 400)
                    refusal = $"{Status} {(string.IsNullOrEmpty(reply.ReasonPhrase) ? reply.StatusCode : reply.ReasonPhrase)}";
                replyHeaders = Collect(reply);
                encoding = EncodingOf(reply.Content.Headers.ContentType?.CharSet);
                length = reply.Content.Headers.ContentLength ?? 0;
                // What the server says about the length is not yet a reason to take that much memory.
                arrived.Capacity = (int)Math.Clamp(length, 0, 16 << 20);
            },
            piece =>
            {
                if (Math.Max(length, arrived.Length + piece.Length) > mostBytes)
                    throw new InvalidDataException("The answer is too large.");
                arrived.Write(piece.Span);
                if (length > 0)
                    progress = Math.Min(1, (float)arrived.Length / length);
                return ValueTask.CompletedTask;
            }
        );
        bytes = arrived.Length == arrived.Capacity ? arrived.GetBuffer() : arrived.ToArray();
        IsPage = refusal.Length == 0 && BeginsPage(bytes);
        Error = IsPage ? "A web page came in place of an answer." : refusal;
    }

    static bool BeginsPage(ReadOnlySpan<byte> reply)
    {
        var start = Encoding.UTF8.GetString(reply[..Math.Min(reply.Length, 200)]).TrimStart('\uFEFF', ' ', '\t', '\r', '\n');
        return start.StartsWith("<!doctype html", StringComparison.OrdinalIgnoreCase)
            || start.StartsWith("<html", StringComparison.OrdinalIgnoreCase);
    }

    static void AddHeader(HttpRequestMessage message, string name, string value)
    {
        // The length follows from the body.
        if (name.Equals("Content-Length", StringComparison.OrdinalIgnoreCase))
            return;
        if (message.Headers.TryAddWithoutValidation(name, value))
            return;
        // Headers about the content need a content, also on a GET.
        message.Content ??= new ByteArrayContent([]);
        if (!message.Content.Headers.TryAddWithoutValidation(name, value))
            throw new ArgumentException($"\"{name}\" is no valid header.");
    }

    static Dictionary<string, string> Collect(HttpResponseMessage reply)
    {
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        // Cookies hold commas, so those that come apart are joined by what parts them within one header.
        foreach (var (name, values) in reply.Headers.NonValidated.Concat(reply.Content.Headers.NonValidated))
            found[name] = string.Join(name.Equals("Set-Cookie", StringComparison.OrdinalIgnoreCase) ? ";" : ", ", values);
        return found;
    }

    async Task ReadFile(string path)
    {
        // Whoever writes or replaces the file is not held up.
        await using var file = new FileStream(
            path,
            FileMode.Open,
            FileAccess.Read,
            FileShare.ReadWrite | FileShare.Delete,
            1,
            useAsync: true
        );
        if (file.Length > mostBytes)
            throw new InvalidDataException("The file is too large.");
        var all = new byte[file.Length];
        await file.ReadExactlyAsync(all, stop.Token);
        bytes = all;
    }

    void ReadPicture()
    {
        if (pictureRead)
            return;
        pictureRead = true;
        picture = Pictures.TryDecode(bytes, longestSide: LongestSide);
    }

    string Decode()
    {
        using var reader = new StreamReader(new MemoryStream(bytes), encoding);
        return reader.ReadToEnd();
    }

    static Encoding EncodingOf(string? name)
    {
        try
        {
            return string.IsNullOrEmpty(name) ? Encoding.UTF8 : Encoding.GetEncoding(name.Trim('"'));
        }
        catch (ArgumentException)
        {
            return Encoding.UTF8;
        }
    }
}
