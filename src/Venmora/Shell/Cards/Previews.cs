using System.Collections;
using System.Runtime.CompilerServices;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>
/// Pictures of products, of textures and of what can be chosen for them. Each is kept on this device once it has arrived.
/// </summary>
public sealed class Previews
{
    const int MostKnown = 300,
        AtOnce = 6;
    const string ContentFolder = "/Bundles/";

    static readonly ConditionalWeakTable<World, Previews> all = [];

    readonly OrderedDictionary<string, Texture> known = [];
    readonly List<object> waiting = [];
    readonly HashSet<string> reported = [],
        unanswered = [];
    int underWay;

    public static Previews Of(World world) => all.GetOrCreateValue(world);

    /// <summary>The picture, if it was shown lately.</summary>
    public Texture? Known(string? id) => id is null ? null : known.GetValueOrDefault(id);

    /// <summary>Whether no server has answered when the picture was last asked for, so that nobody knows whether there is one.</summary>
    public bool IsUnanswered(string id) => unanswered.Contains(id);

    /// <summary>A picture that was kept for another version of its product is fetched anew.</summary>
    public void Follow(string code, int version, string id)
    {
        var key = "Version_" + code;
        if (PreferenceStore.GetInt(key) == version)
            return;
        if (PreferenceStore.HasKey(key))
        {
            known.Remove(id);
            PreferenceStore.SetBool("Preview" + NameOf(id), false);
        }
        PreferenceStore.SetInt(key, version);
        // Whoever asks for its package knows the name in small letters alone.
        if (code.ToLowerInvariant() is var small && small != code)
            PreferenceStore.SetInt("Version_" + small, version);
    }

    /// <summary>Hands over the picture, or nothing when there is none.</summary>
    public IEnumerator Load(string id, Action<Texture?> take)
    {
        if (Known(id) is { } before)
        {
            take(before);
            yield break;
        }
        // The last wish comes first: in a list that is scrolled it is for what can be seen now.
        var wish = new object();
        waiting.Add(wish);
        try
        {
            while (underWay >= AtOnce || waiting[^1] != wish)
                yield return null;
        }
        finally
        {
            waiting.Remove(wish);
        }

        underWay++;
        try
        {
            Texture? picture = null;
            var kept = NameOf(id);
            var path = PathOf(kept);
            if (PreferenceStore.GetBool("Preview" + kept))
            {
                var reading = Task.Run(() => ReadKept(path, id));
                yield return reading;
                picture = reading.Result;
            }
            if (picture is null)
            {
                var address = id.Contains("http") ? id : $"{VenmoraConfiguration.GetPreviewURL()}{Uri.EscapeDataString(id)}.jpg";
                // An answer that is kept on the way may be the picture of an older version.
                var request = HttpRequest.Get(address.Contains('?') ? address : ProjectConfiguration.URLAntiCacheRandomizer(address));
                yield return request;
                if (request.Status == 0)
                    unanswered.Add(id);
                else
                    unanswered.Remove(id);
                if (request.Failed && reported.Add(id))
                    Log.Info($"URL : {request.Address} Hata : {request.Error}");
                if (!request.Failed && (picture = ArrivingPicture.Read(request.Bytes, id)) is not null)
                    Keep(path, kept, request.Bytes);
            }
            if (picture is not null)
            {
                if (known.Count >= MostKnown)
                    known.RemoveAt(0);
                known[id] = picture;
            }
            take(picture);
        }
        finally
        {
            underWay--;
        }
    }

    /// <summary>
    /// Pictures of the own server are known by their place on it, as it may move to another address. Lists that were kept before still name
    /// the old one.
    /// </summary>
    static string NameOf(string id)
    {
        if (id.StartsWith(LoginConfiguration.loginURL, StringComparison.OrdinalIgnoreCase))
            return id[LoginConfiguration.loginURL.Length..].TrimStart('/');
        return
            Uri.TryCreate(id, UriKind.Absolute, out var address) && address.AbsolutePath.StartsWith(ContentFolder, StringComparison.Ordinal)
            ? address.AbsolutePath[1..]
            : id;
    }

    static string PathOf(string id) => Files.Inside(Path.Combine(DataFolder.Current.Path, "onizleme"), id);

    static Texture? ReadKept(string path, string id)
    {
        try
        {
            return Files.ReadBytes(path) is { } file ? ArrivingPicture.Read(file, id) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The kept preview \"{path}\" cannot be opened: {error.Message}");
            return null;
        }
    }

    void Keep(string path, string id, byte[] file)
    {
        try
        {
            Files.WriteBytes(path, file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preview \"{id}\" was not kept: {error.Message}");
            return;
        }
        PreferenceStore.SetBool("Preview" + id, true);
        // A page of them is noted at once.
        if (waiting.Count == 0 && underWay == 1)
            PreferenceStore.Flush();
    }
}
