/*
 * Translates a key event of SDL into the program's Key in two steps: first by the character the
 * key stands for, then, for keys without a letter or digit, by its place on the keyboard. Window
 * calls it for keys going down and up, and drops those that come back as Key.None.
 */
using SDL;

namespace Engine;

/// <summary>
/// From the keyboard's keys to the ones the program knows. Letters go by what is printed on them, so that shortcuts work on every keyboard.
/// </summary>
static class Keys
{
    public static Key From(SDL_Scancode place, SDL_Keycode letter)
    {
        // SDL gives printable keys the code of their character, letters in lower case. On a French
        // keyboard the key where others have Q gives 'a' and so becomes Key.A.
        var character = (uint)letter;
        if (character is >= 'a' and <= 'z')
            return Key.A + (int)(character - 'a');
        if (character is >= '0' and <= '9')
            return Key.D0 + (int)(character - '0');
        // The ranges count on from their first key, so D1 to D9 and F1 to F12 must stay in
        // sequence in Key: keypad 3 is D1 + 2. Keypad 0 stands alone because SDL numbers it after
        // 9. A plus has no fixed place, so the last arm finds it by its character.
        return place switch
        {
            SDL_Scancode.SDL_SCANCODE_ESCAPE => Key.Escape,
            SDL_Scancode.SDL_SCANCODE_RETURN or SDL_Scancode.SDL_SCANCODE_KP_ENTER => Key.Enter,
            SDL_Scancode.SDL_SCANCODE_TAB => Key.Tab,
            SDL_Scancode.SDL_SCANCODE_BACKSPACE => Key.Backspace,
            SDL_Scancode.SDL_SCANCODE_DELETE => Key.Delete,
            SDL_Scancode.SDL_SCANCODE_SPACE => Key.Space,
            SDL_Scancode.SDL_SCANCODE_LEFT => Key.Left,
            SDL_Scancode.SDL_SCANCODE_RIGHT => Key.Right,
            SDL_Scancode.SDL_SCANCODE_UP => Key.Up,
            SDL_Scancode.SDL_SCANCODE_DOWN => Key.Down,
            SDL_Scancode.SDL_SCANCODE_HOME => Key.Home,
            SDL_Scancode.SDL_SCANCODE_END => Key.End,
            SDL_Scancode.SDL_SCANCODE_PAGEUP => Key.PageUp,
            SDL_Scancode.SDL_SCANCODE_PAGEDOWN => Key.PageDown,
            SDL_Scancode.SDL_SCANCODE_KP_0 => Key.D0,
            >= SDL_Scancode.SDL_SCANCODE_KP_1 and <= SDL_Scancode.SDL_SCANCODE_KP_9 => Key.D1 + (place - SDL_Scancode.SDL_SCANCODE_KP_1),
            SDL_Scancode.SDL_SCANCODE_KP_PLUS => Key.Plus,
            SDL_Scancode.SDL_SCANCODE_MINUS or SDL_Scancode.SDL_SCANCODE_KP_MINUS => Key.Minus,
            SDL_Scancode.SDL_SCANCODE_LSHIFT => Key.LeftShift,
            SDL_Scancode.SDL_SCANCODE_RSHIFT => Key.RightShift,
            SDL_Scancode.SDL_SCANCODE_LCTRL => Key.LeftControl,
            SDL_Scancode.SDL_SCANCODE_RCTRL => Key.RightControl,
            SDL_Scancode.SDL_SCANCODE_LALT => Key.LeftAlt,
            SDL_Scancode.SDL_SCANCODE_RALT => Key.RightAlt,
            SDL_Scancode.SDL_SCANCODE_LGUI or SDL_Scancode.SDL_SCANCODE_RGUI => Key.Command,
            >= SDL_Scancode.SDL_SCANCODE_F1 and <= SDL_Scancode.SDL_SCANCODE_F12 => Key.F1 + (place - SDL_Scancode.SDL_SCANCODE_F1),
            _ => character == '+' ? Key.Plus : Key.None,
        };
    }
}
