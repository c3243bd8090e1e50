using Engine;

namespace Venmora.Offers;

/// <summary>Escape in a field in here takes back what was typed, and only the next one asks about leaving the offer.</summary>
sealed class EscapeEndsTyping : Component, IKeys
{
    bool IKeys.OnKey(Key key, Input input)
    {
        if (key != Key.Escape || !input.Typing)
            return false;
        input.Consume(key);
        Object.World!.Interface.Focus = null;
        return true;
    }
}
