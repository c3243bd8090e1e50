using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>
/// Asks the maker's website, whose plug-in answers with <see cref="CML"/> documents. It belongs to its scene, and so do its requests.
/// </summary>
public sealed class WPServer : Component
{
    const string NoResults = "No results returned",
        Told = "told";

    static WPServer? _instance;
    static zevStateMachine<KVLServerState>? serverState;
    static (string Site, string Local) addresses = ("", "");

    /// <summary>Scheme and host, without a "/" at the end; as all here, from the program's settings.</summary>
    public string online_url { get; set; } = addresses.Site;

    /// <summary>Used unless <see cref="online"/> is set.</summary>
    public string offline_url { get; set; } = addresses.Local;
    public bool online { get; set; } = addresses.Site.Length > 0;
    public int game_id { get; set; } = 1;

    /// <summary>Logs the headers of replies, without cookies.</summary>
    public bool print_response_headers { get; set; }

    public static WPServer Instance =>
        _instance.OrNone()
        ?? (
            _instance = World.Current.All<WPServer>().FirstOrDefault()
                ?? World.Current.Add(new SceneObject("WPServer", new WPServer())).Need<WPServer>()
        );

    /// <summary>Whether there is a site to ask.</summary>
    public static bool IsThere => addresses.Site.Length + addresses.Local.Length > 0;

    /// <param name="site">Empty: the local server has the accounts.</param>
    /// <param name="local">Empty when it does not run.</param>
    public static void Configure(string site, string local) => addresses = (site.TrimEnd('/'), local);

    /// <summary>One flag for all requests: whoever wants to ask looks at it first.</summary>
    public static zevStateMachine<KVLServerState> ServerState
    {
        get
        {
            InitServerState();
            return serverState!;
        }
        set => serverState = value;
    }

    public static bool IsContacting => ServerState.CompareState(KVLServerState.Contacting);

    public static void InitServerState()
    {
        if (serverState is not null)
            return;
        serverState = new zevStateMachine<KVLServerState>();
        serverState.AddState(KVLServerState.None);
        serverState.AddState(KVLServerState.Contacting, ShowPleaseWait);
        serverState.SetState(KVLServerState.None);
    }

    public static void ShowPleaseWait() => PleaseWait.Draw();

    public static int GameID => Instance.game_id;

    /// <param name="constant">Tells the plug-in's parts apart.</param>
    /// <param name="failure">Receives a node whose "message" is the reason.</param>
    public static void ContactServer(
        string action,
        string filepath,
        string constant,
        cmlData? fields,
        Action<CML>? success,
        Action<cmlData>? failure
    ) => Instance.Run(Instance.CallServer(action, filepath, constant, fields, success, failure));

    /// <summary>Nobody waits for the replies that are still to come.</summary>
    public static void GiveUp()
    {
        _instance.OrNone()?.StopRoutines();
        ServerState.SetState(KVLServerState.None);
    }

    protected override void OnDisabled() => GiveUp();

    public string URL(string filepath) => $"{(online ? online_url : offline_url)}/wp-content/plugins/{filepath}";

    public IEnumerator CallServer(
        string action,
        string filepath,
        string constant,
        cmlData? fields,
        Action<CML>? success,
        Action<cmlData>? failure
    )
    {
        fields ??= new cmlData();
        if (fields["gid"].Length == 0)
            fields["gid"] = $"{GameID}";
        (fields["ormun"], fields["action"], fields["tazo"]) = ("1", action, constant);
        ServerState.SetState(KVLServerState.Contacting);
        var request = HttpRequest.Post(
            $"{URL(filepath)}?{FormOf(fields, "gid", "ormun", "action", "tazo").Encoded}",
            FormOf(fields),
            Headers()
        );
        yield return request;
        ServerState.SetState(KVLServerState.None);

        if (request is { Failed: true, IsPage: false })
        {
            Fail(
                request.Error,
                request.NotReached()
                    ? Texts.Of(
                        "Siteye ulaşılamadı. Lütfen internet bağlantınızı kontrol ediniz.",
                        "The site cannot be reached. Check your internet connection."
                    )
                    : Texts.Of("Sitede bir sorun var. Biraz sonra yeniden deneyin.", "The site has a problem. Try again in a while.")
            );
            yield break;
        }
        if (print_response_headers)
            LogHeaders(request);
        if (action is nameof(KVLActions.DoLogin) or nameof(KVLActions.VerifyLogin))
            KVCookie.ExtractCookie(request.Headers, store: true);
        var (document, status) = Read(request.Text);
        if (document.Count == 0)
        {
            Fail(
                NoResults,
                Texts.Of(
                    "Siteden anlaşılmayan bir yanıt geldi. Biraz sonra yeniden deneyin.",
                    "The site's answer cannot be read. Try again in a while."
                )
            );
            yield break;
        }
        if (status.Length > 0)
        {
            StatusMessage.Message = status;
            Log.Info(status);
        }
        if (document.NodesWithField("success", "false") is { } refusals)
        {
            if (action == nameof(KVLActions.VerifyLogin))
                yield break;
            foreach (var refusal in refusals)
                failure?.Invoke(new cmlData { ["message"] = refusal["message"] });
            yield break;
        }
        if (action == nameof(KVLActions.FetchUserEmail) && document.GetFirstNodeOfType("LOGIN") is { } user)
            user["gravatar_type"] = fields["gravatar_type"];
        success?.Invoke(document);

        void Fail(string reason, string words)
        {
            // Who has signed out has done so on this device, whatever the site says.
            if (action != nameof(KVLActions.Logout))
                StatusMessage.Warn(words);
            failure?.Invoke(new cmlData { ["message"] = reason, [Told] = "true" });
        }
    }

    /// <summary>Whether the user has read already why the request failed: the site has not refused anything, it has not answered.</summary>
    public static bool HasTold(cmlData failure) => failure.Bool(Told);

    // Addresses are written down on the way and at the site, so what people have typed goes in the body alone.
    static Form FormOf(cmlData fields, params string[] names)
    {
        var form = new Form();
        foreach (var (name, value) in fields.defined)
            if (names.Length == 0 || names.Contains(name))
                form.Add(name, value);
        return form;
    }

    static Dictionary<string, string> Headers()
    {
        var headers = new Form().Headers;
        foreach (var (name, value) in KVCookie.Cookie)
            headers[name] = value;
        return headers;
    }

    /// <summary>
    /// Behind the document there may be a line for the user. What is no such document, as a page about an error, is read as an empty one.
    /// </summary>
    static (CML Document, string Status) Read(string reply)
    {
        const string Mark = "<br />";
        var at = reply.IndexOf(Mark, StringComparison.Ordinal);
        var document = new CML();
        try
        {
            document.ParseFile(Encoder.Base64Decode(at > 0 ? reply[..at] : reply));
        }
        catch (FormatException) { }
        return (document, at > 0 ? reply[(at + Mark.Length)..] : "");
    }

    static void LogHeaders(HttpRequest request)
    {
        foreach (var (name, value) in request.Headers)
            Log.Info($"{name} = {(name.Equals("SET-COOKIE", StringComparison.OrdinalIgnoreCase) ? "…" : value)}");
    }
}
