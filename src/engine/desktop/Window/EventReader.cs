using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Turns what the system tells the window into the world's input and state.</summary>
internal sealed unsafe class EventReader(World world, SDL_Window* window)
{
    private readonly List<SDL_FingerID> fingers = [];

    /// <summary>Pixels for each unit in which the system counts the window; 2 on many laptops.</summary>
    public float Density { get; private set; } = 1;

    public void Read()
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
            Read(next);
    }

    /// <summary>Takes over size and scale of the window as they are now.</summary>
    public void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Density = SDL_GetWindowPixelDensity(window) is > 0 and var density ? density : 1;
        world.Screen.Dpi = 96 * (SDL_GetWindowDisplayScale(window) is > 0 and var scale ? scale : 1);
        world.Screen.Resize(width, height);
    }

    private void Read(in SDL_Event e)
    {
        var input = world.Input;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                world.App.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                world.App.SetPause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                world.App.SetPause(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                world.App.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                input.ReleaseAll();
                world.App.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                world.App.ReportLowMemory();
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.Post(new(InputKind.PointerMove) { Position = Point(e.motion.x, e.motion.y) });
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                input.Post(new(e.button.down ? InputKind.PointerDown : InputKind.PointerUp)
                {
                    Position = Point(e.button.x, e.button.y),
                    Button = e.button.button switch { SDL_BUTTON_LEFT => 0, SDL_BUTTON_RIGHT => 1, SDL_BUTTON_MIDDLE => 2, var other => other - 1 },
                });
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.Post(new(InputKind.Wheel) { Position = Point(e.wheel.mouse_x, e.wheel.mouse_y), Wheel = new(e.wheel.x, e.wheel.y) });
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Finger(InputKind.PointerDown, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Finger(InputKind.PointerMove, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Finger(InputKind.PointerUp, e.tfinger);
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat:
                var fills = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0;
                SDL_SetWindowFullscreen(window, fills);
                world.Preferences.Set(GameWindow.FillsScreen, fills ? 1 : 0);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP when Keys.From(e.key.key) is not Key.None and var key:
                input.Post(new(e.key.down ? InputKind.KeyDown : InputKind.KeyUp) { Key = key, IsRepeat = e.key.repeat });
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Post(new(InputKind.Text) { Text = e.text.GetText() ?? "" });
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                input.Post(new(InputKind.Composing) { Text = e.edit.GetText() ?? "" });
                break;
        }
    }

    /// <summary>Fingers get the smallest free number from 1 on, for as long as they touch.</summary>
    private void Finger(InputKind kind, in SDL_TouchFingerEvent e)
    {
        var at = fingers.IndexOf(e.fingerID);
        if (at < 0)
        {
            at = fingers.IndexOf(default);
            if (at < 0)
            {
                at = fingers.Count;
                fingers.Add(default);
            }
            fingers[at] = e.fingerID;
        }
        var screen = world.Screen;
        world.Input.Post(new(kind) { Position = new(e.x * screen.Width, (1 - e.y) * screen.Height), Pointer = at + 1 });
        if (kind == InputKind.PointerUp)
            fingers[at] = default;
    }

    private Vector2 Point(float x, float y) => new(x * Density, world.Screen.Height - y * Density);
}

internal static class Keys
{
    /// <summary>Letters and signs by what the player's layout types, the rest by name.</summary>
    public static Key From(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_INSERT => Key.Insert,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL => Key.Control,
        SDL_Keycode.SDLK_LALT or SDL_Keycode.SDLK_RALT => Key.Alt,
        SDL_Keycode.SDLK_MINUS => Key.Minus,
        SDL_Keycode.SDLK_EQUALS => Key.Equals,
        SDL_Keycode.SDLK_COMMA => Key.Comma,
        SDL_Keycode.SDLK_PERIOD => Key.Period,
        SDL_Keycode.SDLK_SLASH => Key.Slash,
        SDL_Keycode.SDLK_SEMICOLON => Key.Semicolon,
        SDL_Keycode.SDLK_APOSTROPHE => Key.Quote,
        SDL_Keycode.SDLK_GRAVE => Key.Backquote,
        SDL_Keycode.SDLK_LEFTBRACKET => Key.LeftBracket,
        SDL_Keycode.SDLK_RIGHTBRACKET => Key.RightBracket,
        SDL_Keycode.SDLK_BACKSLASH => Key.Backslash,
        _ => Key.None,
    };
}
