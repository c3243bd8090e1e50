using Engine;

namespace Venmora.Shell;

/// <summary>A form that is ready to be written in when it appears: its first empty field has the keyboard.</summary>
public sealed class TakesFocus : Component
{
    protected override void OnEnabled()
    {
        var fields = Object.All<TextInput>().ToList();
        if ((fields.Find(field => field.Text.Length == 0) ?? fields.FirstOrDefault()) is { } field)
            Object.World!.Interface.Focus = field.Object;
    }
}
