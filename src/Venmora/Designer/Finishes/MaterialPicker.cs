/*
 * Takes the paint or texture from a surface and lays it as a small swatch beside the pick button,
 * ready to be chosen or dragged onto something else. The button reads the selected product at
 * once; with nothing selected it toggles a mode in which the next click on the room names the
 * surface. Both ways end in Pick, which empties the row, reads the surface's MaterialChanged mark
 * or else its material's name, and adds one swatch. The row therefore holds at most one pick at a
 * time.
 */
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Takes up what something in the room wears, to put it on something else: what the selected product wears, or what is clicked next.
/// </summary>
public sealed class MaterialPicker
{
    readonly Workbench bench;
    readonly TouchControl touch;
    readonly Mode mode;
    readonly SceneObject place;
    readonly Func<TextureProperties?, Colour, SceneObject> makeSwatch;

    public MaterialPicker(Workbench bench, TouchControl touch, Finishing finishing)
    {
        (this.bench, this.touch) = (bench, touch);
        // The inner button is kept as well, because the mode below takes it as its tool.
        var button = Ui.Button("MaterialPickButton", "", icon: "pointer", clicked: PickMaterialSelectedObject, height: 28)
            .Says("Odadan al", "Pick from the room")
            .Keep(out Button tool);
        place = new SceneObject("Picked", new Row());
        Object = Ui.Row("MaterialPicker", 6, button, place);
        mode = new Mode
        {
            Begun = () => { },
            Ended = () => { },
            Tool = tool,
            Pointer = CursorShape.Crosshair,
            LooksAround = true,
            Clicked = tap => PickAt(tap.Position),
            Bar = Bars.Sentence(
                "PickHint",
                ("Malzemesini almak istediğiniz yüzeye tıklayın.", "Click the surface whose material you want."),
                ("Vazgeç", "Cancel"),
                () => bench.Modes.End(),
                icon: "close"
            ),
        };
        // Binds finishing here, so that Pick can make swatches without a field for it.
        makeSwatch = (texture, colour) => MakeSwatch(texture, colour, finishing);
    }

    /// <summary>Stands above the library's list of textures.</summary>
    public SceneObject Object { get; }

    public void PickMaterialSelectedObject()
    {
        // A selection wins over the mode. Of its meshes the last one on a layer above 8 is read;
        // if there is none, nothing happens and the earlier pick stays.
        if (touch.selectedObject.OrNone() is not { } product)
            GetMaterial();
        else if (product.All<MeshRenderer>().LastOrDefault(part => part.Object.Layer > 8) is { } last)
            Pick(last.Object);
    }

    /// <summary>The next click says what.</summary>
    public void GetMaterial() => bench.Modes.Toggle(mode);

    void PickAt(System.Numerics.Vector2 pointer)
    {
        // A click that meets nothing leaves the mode running, so the user can try again.
        if (Camera.Main is not { } camera || Sight.Meet(camera.Object.World!, camera.ScreenRay(pointer)) is not { } met)
            return;
        bench.Modes.End();
        Pick(met.Object);
    }

    /// <summary>Whoever picks a wall's paint has a colour.</summary>
    void Pick(SceneObject surface)
    {
        // Cleared before the checks, so a surface without a mesh or material leaves the row empty
        // rather than showing the earlier pick.
        ClearPickMaterial();
        var mark = surface.Get<MaterialChanged>();
        if (surface.Get<MeshRenderer>()?.SharedMaterials.FirstOrDefault() is not { } worn)
            return;
        // Paint goes before any texture; the null texture tells MakeSwatch to build a colour
        // swatch.
        if (mark?.Paint is { } paint)
        {
            place.Children.Add(makeSwatch(null, paint));
            return;
        }
        // The stored code comes first. Without one the material's name serves, less the suffix of
        // an instance: "Oak (Instance)" is looked up as "Oak".
        var texture = GetTexture(mark?.materialURL ?? worn.Name.Replace(" (Instance)", ""));
        texture.SurfaceType = mark?.normalMapName;
        // Tiling 2, or tiling 1 with offset (0.5, 0), is carried over; tiling 1 with offset (0,
        // 0), or no mark at all, leaves the record's own values.
        if (mark is { Tiling: not 1 } or { Offset: not { X: 0, Y: 0 } })
        {
            texture.useTilingToggle = true;
            texture.defaultTilingDegeri = mark.Tiling;
            texture.OffsetX = mark.Offset.X;
            texture.OffsetY = mark.Offset.Y;
        }
        // What the library does not know fits where it was found.
        if (texture.kodu is null)
            texture.Dokular =
                surface.Tag == "Wall" ? DokuEnum.Duvar
                : surface.Layer == RoomObjects.FloorLayer ? DokuEnum.Zemin
                : DokuEnum.Nesne;
        place.Children.Add(makeSwatch(texture, Colour.White));
    }

    public void ClearPickMaterial()
    {
        // Walks a copy, as destroying a child may change the list itself.
        foreach (var old in place.Children.ToArray())
            old.Destroy();
    }

    /// <summary>The library's record of a texture, by the code that designs store.</summary>
    public static TextureProperties GetTexture(string? code)
    {
        // Without a library, or with a code it does not hold, the record bears the code as its
        // name, so callers always get one.
        var texture = Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(code)?.Node is { } known
            ? TextureProperties.Of(known)
            : new TextureProperties { dokuAdi = code };
        // The company's own has a package of its own.
        texture.MaterialAddress = code;
        return texture;
    }

    static SceneObject MakeSwatch(TextureProperties? texture, Colour colour, Finishing finishing)
    {
        SceneObject made;
        if (texture is null)
        {
            made = ColourSwatch.Make("PickedColour", finishing, out var shown);
            shown.Colour = colour;
        }
        else
        {
            var card = new Card();
            // A click chooses the texture, while pressing prepares it ahead of a possible drag.
            card.Clicked += () => finishing.Choose(texture);
            made = new SceneObject(
                "PickedMaterial",
                card,
                new DraggedOut { Pressed = () => finishing.Prepare(texture), Dragged = picture => finishing.Drag(texture, picture) },
                new Tooltip { Text = texture.ShownName }
            )
            {
                // Without a preview address the picture is sought by the texture's own address,
                // less the designer prefix.
                Children =
                {
                    PreviewPicture
                        .Make("Texture", texture.PreviewURL ?? texture.MaterialAddress?.Replace(VenmoraTreeNode.DesignerPrefix, ""))
                        .Filling(),
                },
            };
        }
        return made.Sized(width: 44, height: 28);
    }
}
