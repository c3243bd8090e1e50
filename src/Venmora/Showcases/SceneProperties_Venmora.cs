/*
 * Makes a library card from a showcase's row, with its title, kind of room and picture. Make also
 * adds this component to the card, so that the row can be read from the card's object.
 */
using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Showcases;

/// <summary>The card of a furnished room to start from.</summary>
public sealed class SceneProperties_Venmora(SceneList scene) : Component
{
    public SceneList sahneninKendisi => scene;
    public string sahneninIsmi => scene.Title ?? "";

    /// <summary>Where its picture lies, which is kept on this device.</summary>
    public string? onizlemesi => PictureAt(scene.ImageUrl);

    /// <summary>
    /// Leading slashes are cut before one is added, so "a/b.jpg" and "/a/b.jpg" give the same
    /// address. Null or empty gives null, a card without a picture.
    /// </summary>
    public static string? PictureAt(string? stored) =>
        string.IsNullOrEmpty(stored) ? null : QVSConnectionPool.Client.Address("/" + stored.TrimStart('/'));

    public SceneObject Make(CardLook look, Action<SceneList> chosen)
    {
        var card = new LibraryCard
        {
            Title = sahneninIsmi,
            Line = RoomKinds.NameOf(scene.RoomTypeId),
            Look = look,
            Share = SceneProperties.Share,
            Preview = onizlemesi,
            Chosen = () => chosen(scene),
        }.Make("Showcase");
        card.Add(this);
        return card;
    }
}
