/*
 * Makes a row button for one location of a showroom and keeps it current. Make copies the names
 * from a LocationPoint and holds on to its object; from then on the component writes the label in
 * the current language, marks the button while the visitor stands there, and moves the visitor on
 * a click.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>The button that takes the visitor to a location.</summary>
public sealed class LocationProperties : Component, IUpdate
{
    /// <summary>Who is as close as this, in world units, is there.</summary>
    const float There = 1.5f;

    public required string LocationName { get; init; }
    public required string LocationNameEN { get; init; }

    /// <summary>The marker whose place and direction the visitor takes over.</summary>
    public required SceneObject LocationObject { get; init; }
    public required SceneUserInterface SceneUserInterface { get; init; }

    public Button LocationButton => Need<Button>();

    /// <summary>
    /// The label starts empty, because Write fills it when the component is enabled.
    /// </summary>
    public static SceneObject Make(SceneUserInterface showroom, LocationPoint point)
    {
        var made = Ui.Button("Location", "", ButtonKind.Row, height: Ui.Large);
        made.Need<Row>().Padding = (16, 0);
        made.Add(
            new LocationProperties
            {
                LocationName = point.LocationName,
                LocationNameEN = point.LocationNameEN,
                LocationObject = point.Object,
                SceneUserInterface = showroom,
            }
        );
        return made;
    }

    protected override void OnCreated() => LocationButton.Clicked += ChangeLocation;

    protected override void OnEnabled()
    {
        Translation.Changed += Write;
        Write();
    }

    protected override void OnDisabled() => Translation.Changed -= Write;

    void Write() => Object.FirstBelow<Text>()!.Content = LocationPoint.NameOf(LocationName, LocationNameEN);

    /// <summary>
    /// Checked each frame, as the visitor can also walk there. At a distance of 1.4 the button is
    /// active, at exactly 1.5 it is not, nor while there is no player or the marker is gone.
    /// </summary>
    void IUpdate.Update() =>
        LocationButton.Active =
            SceneUserInterface.PlayerObject is { } player
            && LocationObject.Exists()
            && Vector3.Distance(player.Position, LocationObject.Position) < There;

    public void ChangeLocation()
    {
        SceneUserInterface.CloseSettingsPanelLandscape();
        SceneUserInterface.StandAt(LocationObject);
    }
}
