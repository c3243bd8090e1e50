namespace Venmora.SignInKit;

/// <summary>What the avatar service draws for people without a picture of their own.</summary>
public enum KVLGravatarTypes
{
    MysteryMan,
    Identicon,
    Monsterid,
    Wavatar,
    Retro,
    Blank,
}
