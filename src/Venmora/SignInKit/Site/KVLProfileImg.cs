using Engine;

namespace Venmora.SignInKit;

/// <summary>Fetches the picture of each user who signs in.</summary>
public sealed class KVLProfileImg : Component
{
    public KVLogin? login { get; set; }
    public KVLGravatarTypes gravatar_type { get; set; } = KVLGravatarTypes.Wavatar;

    /// <summary>Absent until it has arrived.</summary>
    public static Texture? ProfileImage { get; private set; }

    protected override void OnFirstFrame()
    {
        login = Object.World!.All<KVLogin>().FirstOrDefault();
        if (login is null)
            Enabled = false;
        else
            KVLogin.onLoggedIn += GetProfileImage;
    }

    protected override void OnDestroyed() => KVLogin.onLoggedIn -= GetProfileImage;

    public void GetProfileImage(CML document)
    {
        // Nobody sees the picture of who was here before him.
        ProfileImage = null;
        if (KVLogin.email.Length == 0)
            login!.FetchProfileImage(SetProfileImage, gravatar_type);
        else
        {
            login!.onProfileImageReceived = SetProfileImage;
            Run(login.ContactGravatar(Encoder.MD5(KVLogin.email.Trim().ToLowerInvariant()), gravatar_type));
        }
    }

    public void SetProfileImage(Texture image) => ProfileImage = image;
}
