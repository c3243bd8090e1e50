using System.Collections;
using Engine;

namespace Venmora.SignInKit;

/// <summary>The picture of who has signed in.</summary>
public partial class KVLogin
{
    /// <summary>Gets the next picture that arrives.</summary>
    public Action<Texture>? onProfileImageReceived { get; set; }

    /// <summary>Scheme and host of the avatar service.</summary>
    public static string AvatarAddress { get; set; } = "";

    /// <summary>Lets the site tell under which name the avatar service knows the user.</summary>
    public void FetchProfileImage(Action<Texture>? callback, KVLGravatarTypes style = KVLGravatarTypes.Identicon)
    {
        onProfileImageReceived = callback;
        if (callback is not null)
            Contact(KVLActions.FetchUserEmail, new cmlData { ["gravatar_type"] = $"{style}" }, onProfileImageFetched, null);
    }

    public virtual void onProfileImageFetched(CML document)
    {
        var user = document.First!;
        var style = Enum.GetValues<KVLGravatarTypes>()
            .Where(style => $"{style}".Equals(user["gravatar_type"], StringComparison.OrdinalIgnoreCase))
            .FirstOrDefault(KVLGravatarTypes.Blank);
        Run(ContactGravatar(user["gravatar"], style));
    }

    /// <summary>Without an answer there is still a picture: a white one.</summary>
    public IEnumerator ContactGravatar(string hash, KVLGravatarTypes style = KVLGravatarTypes.Identicon)
    {
        var request = HttpRequest.GetPicture(
            $"{AvatarAddress}/avatar/{Uri.EscapeDataString(hash)}?s=128&d={$"{style}".ToLowerInvariant()}"
        );
        yield return request;
        onProfileImageReceived?.Invoke((request.Failed ? null : request.Picture) ?? new Texture(1, 1, [255, 255, 255, 255]));
    }
}
