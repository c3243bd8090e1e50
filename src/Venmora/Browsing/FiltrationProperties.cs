/*
 * Turns one FilterGroup into a chip that shows its choice and opens its options. Make builds the
 * toggle, the label and the clear button; Refresh then writes the group's state into them and has
 * to run again after a choice, since neither Filter nor Clear does so here. Choices go to the
 * Finder, while this component owns nothing but the open menu.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>A filter group as a chip: it names what is chosen, and its options open below it.</summary>
public class FiltrationProperties : Component
{
    /// <summary>
    /// Not set back to null when the menu is destroyed, so Exists has to tell an open menu from a
    /// gone one.
    /// </summary>
    SceneObject? menu;

    public required ProductFinder Finder { get; init; }
    public required FilterGroup Group { get; init; }

    public FiltrationCategory Properties => Group.Definition;

    public SceneObject Make(float height)
    {
        var toggle = new Toggle { Kind = ToggleKind.Chip };
        // The menu decides whether the chip is on.
        toggle.Changed += _ =>
        {
            // The press has already flipped the toggle, so this puts it back to whether something
            // is chosen.
            toggle.SetQuietly(Group.CurrentFilterList.Count > 0);
            OpenCloseScrollView();
        };
        var clear = new Button
        {
            Kind = ButtonKind.Icon,
            Radius = 9,
            LeastTarget = 24,
        };
        clear.Clicked += () => Finder.Clear(Group);
        // Refresh finds the three children by position: label 0, arrow 1, clear button 2. A new
        // child belongs after them.
        var made = new SceneObject(Properties.FilterVariable ?? "Group", toggle, this, new Row { Padding = (10, 0), Spacing = 4 })
        {
            Rect = { Height = height },
            Children =
            {
                Ui.Label("Text", "", TextStyle.Compact.Medium),
                Ui.Icon("chevron-down", 14),
                new SceneObject("Clear", clear, new Row { Justify = Align.Centre }, new Tooltip { Text = Texts.Of("Kaldır", "Remove") })
                {
                    Rect = { Width = 18, Height = 18 },
                    Children = { Ui.Icon("close", 14) },
                },
            },
        };
        Refresh();
        return made;
    }

    /// <summary>Shows what holds after a choice.</summary>
    public void Refresh()
    {
        var (title, chosen) = (StoredText.Of(Properties.FiltrationName), Group.CurrentFilterList);
        Need<Toggle>().SetQuietly(chosen.Count > 0);
        // A group with a choice stays visible even when it no longer narrows anything, or the
        // choice could not be taken off.
        Object.Shown = chosen.Count > 0 || Group.Narrows;
        // With the title "Colour": nothing chosen gives "Colour", one option gives "Colour:
        // White", three give "Colour: 3".
        Object.Children[0].Need<Text>().Content = chosen.Count switch
        {
            0 => title,
            1 => $"{title}: {StoredText.Of(chosen[0].Name)}",
            _ => $"{title}: {chosen.Count}",
        };
        Object.Children[1].Shown = chosen.Count == 0;
        Object.Children[2].Shown = chosen.Count > 0;
    }

    /// <summary>Opens the options, or closes them.</summary>
    public void OpenCloseScrollView()
    {
        // The options are passed as a function, so what is offered and chosen is read when the
        // menu asks for it.
        if (menu.Exists())
            menu.Destroy();
        else
            menu = Object.World!.Interface.OpenChoices(Object, () =>
                [
                    .. Group
                        .Options.Where(option => option.Offered)
                        .Select(option => new MenuItem(StoredText.Of(option.Name), () => Filter(option))
                        {
                            Chosen = option.Filtered,
                            Picture = PictureOf(option),
                        }),
                ]
            );
    }

    static Func<SceneObject>? PictureOf(FilterProperties option) =>
        option.PreviewURL.Length == 0
            ? null
            : () =>
            {
                // A full address is used as it stands; otherwise the key names the kept picture.
                var picture = PreviewPicture
                    .Make("Preview", option.PreviewURL.Contains("http") ? option.PreviewURL : option.Key)
                    .Sized(width: 28, height: 24);
                picture.Need<Image>().Radius = 4;
                return picture;
            };

    /// <summary>Takes the options away.</summary>
    public void Close() => menu?.Destroy();

    /// <summary>Chooses an option, or takes it off again.</summary>
    public void Filter(FilterProperties option) => Finder.Toggle(option);

    protected override void OnDisabled() => Close();
}

/// <summary>The same in the designer's library.</summary>
public sealed class FiltrationPropertiesDesigner : FiltrationProperties;
