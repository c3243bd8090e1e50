using Engine;

namespace Venmora.Shell;

/// <summary>Says beside a field what is wrong with its content, until somebody changes it.</summary>
static class RefusedInput
{
    /// <summary>The first field that is refused gets the keyboard.</summary>
    public static void Refuse(this TextInput input, string why)
    {
        if (FieldOf(input) is not { } field)
            return;
        field.Error = why;
        input.Wrong = true;
        (input.Object.Get<InOneLanguage>() ?? input.Object.Add(new InOneLanguage())).Language = Texts.Language;
        var ui = input.Object.World!.Interface;
        if (ui.Focus?.Get<TextInput>() is not { Wrong: true })
            ui.Focus = input.Object;
        // Nobody mends what he cannot read: he types it anew.
        if (input.Password && ui.Focus == input.Object)
            input.SelectAll();
    }

    public static void Accept(this TextInput input)
    {
        input.Wrong = false;
        if (FieldOf(input) is { Error.Length: > 0 } field)
            field.Error = "";
    }

    /// <summary>Takes the complaint away as soon as the user mends what he wrote.</summary>
    public static TextInput Mendable(this TextInput input)
    {
        input.Changed += _ => input.Accept();
        return input;
    }

    static Field? FieldOf(TextInput input) => input.Object.Parent?.Get<Field>();

    /// <summary>A complaint goes with the language that it was made in.</summary>
    sealed class InOneLanguage : Component
    {
        public string Language { get; set; } = "";

        protected override void OnEnabled() => Translation.Changed += Forget;

        protected override void OnDisabled() => Translation.Changed -= Forget;

        void Forget()
        {
            if (Language != Texts.Language)
                Object.Need<TextInput>().Accept();
        }
    }
}
