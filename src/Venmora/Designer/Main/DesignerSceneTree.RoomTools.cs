using Engine;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    /// <summary>What floats over the room in 3D: the room's tools, those of the selected product, and the views.</summary>
    SceneObject RoomTools()
    {
        var tools = new SceneObject("RoomTools")
        {
            Children =
            {
                Closed("ObjectTools",
                    Closed("SizeWidthChangeButton"), Closed("SizeHeightChangeButton"), Closed("CopyButton 1"), Closed("MirrorButton 1"),
                    Closed("GroupingButton"), Closed("RotateLeft90Button"), Closed("RotateRight90Button"), Closed("DeleteObjectButton")),
                Closed("SHButton"),
                Closed("ShowAndHidePanel", Closed("ContentPanel", Closed("ContentPanelScrollRect"))),
                Closed("BumpValue"),
                Closed("Views", Closed("ResetViewButton"), Closed("TopViewButton"))
            }
        };
        tools.Rect.Fill(top: TopBarHeight);
        return tools;
    }
}
