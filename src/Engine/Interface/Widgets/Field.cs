namespace Engine;

/// <summary>An input with its name above and a remark or an error below. <see cref="Ui.Field"/> makes one.</summary>
public sealed class Field : Component
{
    string remark = "",
        error = "";

    public string Remark
    {
        get => remark;
        set
        {
            remark = value;
            Show();
        }
    }

    /// <summary>What is wrong with the input, and what helps; empty when nothing is.</summary>
    public string Error
    {
        get => error;
        set
        {
            error = value;
            foreach (var component in Object.All<Component>(hiddenToo: true))
                switch (component)
                {
                    case TextInput input:
                        input.Wrong = error.Length > 0;
                        break;
                    case Dropdown menu:
                        menu.Wrong = error.Length > 0;
                        break;
                }
            Show();
        }
    }

    void Show()
    {
        if (!HasObject)
            return;
        var text = error.Length > 0 ? error : remark;
        var line = Object.Child("Remark");
        if (line is null)
        {
            if (text.Length == 0)
                return;
            Object.Children.Add(line = Ui.Label("Remark", "", TextStyle.Small, lines: 0));
        }
        line.Shown = text.Length > 0;
        line.Need<Text>().Content = text;
        line.Need<Text>().Colour = error.Length > 0 ? Palette.Danger : Palette.Ink3;
    }
}

/// <summary>Lets a click on a text, or on the ground around a small control, count for the control.</summary>
public sealed class LabelFor : Component, IPointer
{
    public required SceneObject Control { get; set; }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click || !Control.Exists())
            return;
        happened.Handled = true;
        var ui = Control.World!.Interface;
        if (Control.Get<TextInput>() is not null)
            ui.Focus = Control;
        else
            ui.Click(Control);
    }
}
