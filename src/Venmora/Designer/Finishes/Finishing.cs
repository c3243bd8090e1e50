using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Catalog;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Brings textures and colours to the surfaces of the room: dragged out of a panel, or chosen there and shown their place with a click. One
/// rule says for all of them what takes them.
/// </summary>
public sealed class Finishing : Component
{
    /// <summary>Seconds before a download is worth a word.</summary>
    const double Patience = 0.3;

    /// <summary>What the pointer brings.</summary>
    /// <param name="Put">Gets what may be meant, the likeliest first.</param>
    /// <param name="Texture">Nothing for colours and pictures.</param>
    sealed record Load(string Name, Func<SceneObject, bool> Fits, Action<SceneObject[]> Put, TextureProperties? Texture = null);

    readonly Workbench bench;
    readonly SettingsPanel settings;
    readonly DesignerSceneScript carrying;
    readonly Mode mode;
    readonly SceneObject lateBar;
    readonly Text line,
        lateLine;
    readonly List<(string Name, SurfaceLookRequest Request)> late = [];
    readonly OfferedTextures offered;
    readonly SurfaceAim aim;

    /// <summary>What was put on while earlier wishes were awaited. Where it is, they come too late.</summary>
    readonly List<(int Wish, AddMaterialCommand Step)> meanwhile = [];
    int wishes;
    Load? chosen;
    SurfaceLookRequest? ahead;

    public Finishing(Workbench bench, SettingsPanel settings, DesignerSceneScript carrying)
    {
        (this.bench, this.settings, this.carrying) = (bench, settings, carrying);
        var bar = Bars.Sentence("FinishingHint", null, ("Vazgeç", "Cancel"), () => bench.Modes.End(), icon: "close");
        line = bar.Children[0].Need<Text>();
        offered = new OfferedTextures(this);
        aim = new SurfaceAim(offered);
        mode = new Mode
        {
            Begun = () => { },
            Ended = () => chosen = null,
            Bar = bar,
            Pointer = CursorShape.Crosshair,
            LooksAround = true,
            Clicked = tap => Click(tap.Position),
        };
        lateBar = Bars.Sentence("TextureLoading", null, ("Vazgeç", "Cancel"), CancelDownloading, icon: "close");
        lateLine = lateBar.Children[0].Need<Text>();
    }

    /// <summary>
    /// A texture of the library was put on these surfaces. What is recorded in the history meanwhile belongs to the same step.
    /// </summary>
    public event Action<IReadOnlyList<SceneObject>, TextureProperties>? Dressed;

    /// <summary>Something is dragged over the room now, or no more.</summary>
    public event Action<bool>? Carried;

    /// <summary>The user has pressed a texture's card: it may be wanted soon.</summary>
    public void Prepare(TextureProperties texture)
    {
        if (ahead is { Error: "" } && ahead.Code == texture.MaterialAddress)
            return;
        ahead?.Release();
        ahead = Ask(texture);
    }

    static SurfaceLookRequest Ask(TextureProperties texture) =>
        new(texture.MaterialAddress ?? "", FinishesOf(texture) is [var only] ? only : null);

    static string[] FinishesOf(TextureProperties texture) =>
        (texture.SurfaceType ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    // What a card brings, by drag and by click.
    public void Drag(TextureProperties texture, SceneObject picture) => Drag(LoadOf(texture), picture);

    public void Choose(TextureProperties texture) => Choose(LoadOf(texture));

    public void Drag(Colour colour, SceneObject picture) => Drag(LoadOf(colour), picture);

    public void Choose(Colour colour) => Choose(LoadOf(colour));

    public void Drag(OwnPicture picture, SceneObject shown) => Drag(LoadOf(picture), shown);

    public void Choose(OwnPicture picture) => Choose(LoadOf(picture));

    Load LoadOf(TextureProperties texture) =>
        new(
            texture.ShownName,
            surface => Takes(surface, texture) != false,
            surfaces => Run(Put(texture, surfaces, Object.World!.Input.Pointer)),
            texture
        );

    /// <summary>Nothing until it is known what is offered for the surface.</summary>
    bool? Takes(SceneObject surface, TextureProperties texture) =>
        SurfaceRules.Takes(surface, texture) ? true : offered.Has(surface, texture);

    Load LoadOf(Colour colour) => new(Texts.Of("Renk", "Colour"), SurfaceRules.TakesPaint, surfaces => Paint(surfaces[0], colour));

    Load LoadOf(OwnPicture picture) => new(Texts.Of("Resim", "Picture"), SurfaceRules.TakesPicture, surfaces => Put(picture, surfaces[0]));

    void Drag(Load load, SceneObject picture)
    {
        bench.Modes.End();
        Learn(load);
        carrying.ObjectPreview(
            picture,
            () =>
            {
                Carried?.Invoke(false);
                Drop(load, Object.World!.Input.Pointer);
            },
            () => aim.SurfacesAt(Object.World!.Input.Pointer, load.Fits, load.Texture).Length > 0,
            givenUp: () => Carried?.Invoke(false)
        );
        Carried?.Invoke(true);
    }

    void Learn(Load load)
    {
        if (load.Texture is { Dokular: DokuEnum.Hepsi or DokuEnum.Nesne })
            offered.Ask();
    }

    void Choose(Load load)
    {
        bench.Modes.End();
        Learn(load);
        chosen = load;
        line.Content = Texts.Of($"{load.Name}: uygulanacak yüzeye tıklayın.", $"{load.Name}: click the surface that should have it.");
        bench.Modes.Begin(mode);
    }

    void Click(Vector2 at)
    {
        if (chosen is not { } load)
            return;
        if (Drop(load, at))
            bench.Modes.End();
        else
            SayUnfit();
    }

    void SayUnfit() =>
        Object.World!.Interface.Toast(
            Texts.Of("Bu yüzeye uygulanamaz. Başka bir yüzey seçin.", "It does not fit this surface. Choose another one."),
            "info"
        );

    bool Drop(Load load, Vector2 pointer)
    {
        if (aim.SurfacesAt(pointer, load.Fits, load.Texture) is not { Length: > 0 } surfaces)
            return false;
        load.Put(surfaces);
        return true;
    }

    IEnumerator Put(TextureProperties texture, SceneObject[] surfaces, Vector2 pointer)
    {
        var (wish, wall) = (++wishes, Array.IndexOf(bench.Room.walls3D ?? [], surfaces[^1]));
        var last = bench.History.Done.FirstOrDefault();
        Prepare(texture);
        var request = ahead!;
        ahead = null;
        var (ui, name) = (Object.World!.Interface, texture.ShownName);
        using (bench.History.Await(request.Cancel, () => Run(Put(texture, surfaces, pointer))))
            yield return Arrive(request, name, () => surfaces.All(surface => Takes(surface, texture) is not null));
        if (request.Cancelled)
            yield break;
        if (request.Look is not { } look)
        {
            ui.Toast(
                $"{Texts.Of($"{name} indirilemedi.", $"{name} could not be downloaded.")} {FailedRequest.Advice(!request.NotReached)}",
                "cloud-off",
                error: true
            );
            request.Release();
            yield break;
        }
        if (OnThisDevice.Note(texture.MaterialAddress))
            PreferenceStore.Flush();
        if (request.LacksFinish)
            SayNoFinish();
        // While the configurator is open it would be in no step.
        while (bench.History.Resting)
            yield return null;
        request.Release();
        // The room may have been built anew meanwhile.
        if (wall >= 0)
            surfaces[^1] = bench.Room.walls3D?.ElementAtOrDefault(wall) ?? surfaces[^1];
        surfaces = [.. surfaces.Where(surface => surface.Exists() && surface.World is not null)];
        if (surfaces.Length == 0)
            yield break;
        if (surfaces.FirstOrDefault(surface => Takes(surface, texture) == true) is not { } meant)
        {
            SayUnfit();
            yield break;
        }
        var (parts, since) = (Together(meant), bench.History.Done.TakeWhile(step => step != last).OfType<ConfigureCommand>().ToArray());
        // The doors that a product does not have on are not among those that the configurator dresses.
        var configured = parts.Where(part => Array.Exists(since, step => step.Dresses(part))).Select(OwnerOf).ToHashSet();
        surfaces =
        [
            .. parts.Where(part =>
                !configured.Contains(OwnerOf(part)) && !meanwhile.Exists(other => other.Wish > wish && other.Step.Dresses(part))
            ),
        ];
        if (surfaces.Length == 0)
            yield break;
        Note(wish, ApplySelectedTexture(surfaces, look, texture));
        if (FinishesOf(texture) is { Length: > 1 } finishes)
            yield return AskForFinish(texture, finishes, surfaces, pointer);
    }

    static ObjectProperties? OwnerOf(SceneObject part) => part.Nearest<ObjectProperties>();

    void Note(int wish, AddMaterialCommand step)
    {
        if (!bench.History.Awaits)
            meanwhile.Clear();
        meanwhile.Add((wish, step));
    }

    /// <summary>
    /// Waits until a look can be drawn, so that nothing grey shows meanwhile. What takes long is said, and can be given up.
    /// </summary>
    /// <param name="known">What else has to be known before it can be put on.</param>
    IEnumerator Arrive(SurfaceLookRequest request, string name, Func<bool>? known = null)
    {
        var clock = Object.World!.Clock;
        var entry = (name, request);
        var since = clock.RealNow;
        while (!request.Done || request is { Cancelled: false, Look: not null } && known?.Invoke() == false)
        {
            if (clock.RealNow - since > Patience && !late.Contains(entry))
            {
                late.Add(entry);
                bench.LowerBar.Open(lateBar);
            }
            if (late.Count > 0)
                lateLine.Content = Texts.Of(
                    $"{late[^1].Name}: %{late[^1].Request.Progress * 100:0} indirildi",
                    $"{late[^1].Name}: {late[^1].Request.Progress * 100:0}% downloaded"
                );
            yield return null;
        }
        if (late.Remove(entry) && late.Count == 0)
            bench.LowerBar.Close(lateBar);
        yield return request.Unpacked();
    }

    /// <summary>Gives up what is still on its way; surfaces keep what they have.</summary>
    public void CancelDownloading()
    {
        foreach (var (_, request) in late)
            request.Cancel();
    }

    void SayNoFinish() =>
        Object.World!.Interface.Toast(
            Texts.Of(
                "Yüzey indirilemedi: malzeme olduğu gibi uygulandı.",
                "The finish could not be downloaded: the material is shown without it."
            ),
            "cloud-off",
            error: true
        );

    /// <summary>What is dressed along with a surface.</summary>
    public IReadOnlyList<SceneObject> Together(SceneObject surface) =>
        surface.Tag == "Wall" && settings.AllWalls.On ? Object.World!.Tagged("Wall", hiddenToo: true)
        : KitchenController.SharesLook(surface)
        && surface.Nearest<ObjectProperties>() is { } unit
        && KitchenController.RowOf(unit.Object) is { Count: > 1 } row
            ?
            [
                .. row.SelectMany(other => other.All<MeshRenderer>(hiddenToo: true))
                    .Select(part => part.Object)
                    .Where(part => Surfaces.KindOf(part) == Surfaces.KindOf(surface)),
            ]
        : Surfaces.Alike(surface);

    /// <summary>Puts a texture on surfaces, as one step of the history.</summary>
    public AddMaterialCommand ApplySelectedTexture(IReadOnlyList<SceneObject> surfaces, SurfaceLook look, TextureProperties texture)
    {
        var step = new AddMaterialCommand(bench.Room, surfaces);
        foreach (var surface in surfaces)
        {
            if (texture.useTilingToggle)
                Surfaces.ApplyTexture(surface, look, texture.defaultTilingDegeri, new Vector2(texture.OffsetX, texture.OffsetY));
            else
                Surfaces.ApplyTexture(surface, look);
        }
        Surfaces.TakePrices(surfaces);
        bench.History.AsOne(() =>
        {
            bench.History.Record(step);
            Dressed?.Invoke(surfaces, texture);
        });
        return step;
    }

    /// <summary>Each frame of a set has a picture of its own.</summary>
    void Put(OwnPicture own, SceneObject surface)
    {
        if (own.File is not { Picture: { } picture } file)
            return;
        IReadOnlyList<SceneObject> surfaces = surface.Tag == "Wall" ? Together(surface) : [surface];
        var step = new AddMaterialCommand(bench.Room, surfaces);
        foreach (var part in surfaces)
            SurfacePicture.Put(part, picture, file.Bytes);
        Surfaces.TakePrices(surfaces);
        bench.History.Record(step);
        Note(++wishes, step);
    }

    void Paint(SceneObject surface, Colour colour)
    {
        var surfaces = Together(surface);
        var step = new AddMaterialCommand(bench.Room, surfaces);
        foreach (var part in surfaces)
        {
            if (part.Tag == "Wall")
                Surfaces.Paint(part, colour);
            else
                Surfaces.Tint(part, colour);
        }
        bench.History.Record(step);
        Note(++wishes, step);
    }

    /// <summary>
    /// The material is seen already. The question for its finish stands where it was dropped; without an answer it stays as it came.
    /// </summary>
    IEnumerator AskForFinish(TextureProperties texture, string[] finishes, IReadOnlyList<SceneObject> surfaces, Vector2 pointer)
    {
        var ui = Object.World!.Interface;
        var worn = surfaces.Select(Worn).ToArray();
        // Fetched while the user reads.
        var requests = finishes.ToDictionary(finish => finish, finish => new SurfaceLookRequest(texture.MaterialAddress ?? "", finish));
        try
        {
            string? answer = null;
            var place = new SceneObject("DropPlace");
            ui.Overlay.Children.Add(place);
            ui.PutAt(place, ui.ToElement(ui.Overlay, pointer), 1, 1);
            var title = new MenuItem(Texts.Of($"{texture.ShownName} hangi yüzeyle?", $"Which finish for {texture.ShownName}?"), () => { })
            {
                Interactable = false,
            };
            void Open() =>
                finishMenu = ui.OpenMenu(
                    place,
                    [title, .. finishes.Select(finish => new MenuItem(SurfaceTypes.TitleOf(finish), () => answer = finish))]
                );
            void NameAnew()
            {
                if (!finishMenu.Exists())
                    return;
                finishMenu.Destroy();
                Open();
            }
            Open();
            SurfaceTypes.Arrived += NameAnew;
            try
            {
                while (finishMenu.Exists())
                    yield return null;
            }
            finally
            {
                SurfaceTypes.Arrived -= NameAnew;
            }
            place.Destroy();
            if (answer is null)
                yield break;

            var request = requests[answer];
            yield return Arrive(request, SurfaceTypes.TitleOf(answer));
            if (request.LacksFinish)
                SayNoFinish();
            else if (request.Look is { } look && surfaces.Select(Worn).SequenceEqual(worn))
            {
                foreach (var surface in surfaces)
                {
                    var mark = surface.Need<MaterialChanged>();
                    Surfaces.ApplyTexture(surface, look, mark.Tiling, mark.Offset);
                }
                // It belongs to the step that put the material on, but the design may have been saved since.
                bench.History.TellChanged();
            }
        }
        finally
        {
            foreach (var request in requests.Values)
                request.Release();
        }
    }

    SceneObject? finishMenu;

    static Material? Worn(SceneObject surface) => surface.Exists() ? surface.Get<MeshRenderer>()?.SharedMaterials.FirstOrDefault() : null;

    protected override void OnDestroyed() => ahead?.Release();
}
