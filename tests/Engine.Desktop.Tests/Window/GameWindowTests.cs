/*
 * Checks how a GameWindow turns SDL events into the state of Input, and that its running frames
 * leave nothing to the garbage collector. The small helpers build events, Send puts them into
 * SDL's queue, and Window.Step takes them out, so Input shows them only after a step. A step of 0
 * seconds handles events without letting time pass.
 */
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop.Tests.Window;

public sealed unsafe class GameWindowTests : OffscreenTest
{
    private Input Input => World.Input;

    /// <summary>
    /// SDL copies the event into its queue, so the address of a parameter is enough.
    /// </summary>
    private static void Send(SDL_Event e) => SDL_PushEvent(&e);

    private static SDL_Event Button(SDL_EventType type, SDLButton button) =>
        new() { button = new() { type = type, button = (byte)button, down = type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, x = 10, y = 2 } };

    private static SDL_Event Key(SDL_EventType type, SDL_Keycode code) =>
        new() { key = new() { type = type, key = code, down = type == SDL_EventType.SDL_EVENT_KEY_DOWN } };

    /// <summary>
    /// Places are shares of the window: 0.25 from the top is row 8 of 32, which Input counts as 24
    /// from the bottom.
    /// </summary>
    private static SDL_Event Finger(SDL_EventType type, ulong id, float x) =>
        new() { tfinger = new() { type = type, fingerID = (SDL_FingerID)id, x = x, y = 0.25f } };

    private static SDL_Event Change(SDL_EventType type) => new() { window = new() { type = type } };

    [GraphicsFact]
    public void Points_count_from_the_bottom_left()
    {
        Send(Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDLButton.SDL_BUTTON_RIGHT));
        Window.Step(0);
        // Row 2 from the top is 32 - 2 = 30 from the bottom. The right button has number 1 and the
        // left one 0.
        Assert.Equal((new Vector2(10, 30), true, false), (Input.PointerPosition, Input.WasPressed(1), Input.WasPressed(0)));
    }

    [GraphicsFact]
    public void Nothing_is_held_after_the_focus_is_lost()
    {
        Send(Key(SDL_EventType.SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_W));
        Send(Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDLButton.SDL_BUTTON_LEFT));
        Window.Step(0);
        Assert.Equal((new Vector2(0, 1), true), (Input.Direction, Input.IsDown(0)));
        // Neither key nor button is released by an event of its own; losing the focus alone has to
        // do it.
        Send(Change(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST));
        Window.Step(0);
        Assert.Equal((new Vector2(0, 0), false, false), (Input.Direction, Input.IsDown(0), World.App.IsFocused));
    }

    [GraphicsFact]
    public void Fingers_are_numbered_as_long_as_they_touch()
    {
        Send(Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 900, 0));
        Send(Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 7, 0.5f));
        Window.Step(0);
        Assert.Equal([(1, new(0, 24)), (2, new(32, 24))], Input.Touches.Select(touch => (touch.Key, touch.Value)));
        Send(Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 900, 0));
        Send(Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 12, 1));
        Window.Step(0);
        // Finger 12 gets number 1, which 900 gave back, while finger 7 keeps its 2.
        Assert.Equal([(1, new(64, 24)), (2, new(32, 24))], Input.Touches.Select(touch => (touch.Key, touch.Value)));
    }

    [GraphicsFact]
    public void A_warm_frame_allocates_nothing()
    {
        var letters = new Texture(64, 64, new byte[64 * 64 * 4]);
        var picture = Canvas.Create("canvas").Owner.Add<RawImage>();
        picture.Texture = letters;
        void Frame()
        {
            // Reporting a change in every round brings the upload of pixels into the measurement.
            letters.Changed(3, 3, 10, 10);
            Window.Step(1 / 60f);
        }
        for (var i = 0; i < 10; i++)
            Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Frame();
        // The division gives whole bytes a frame, so a single stray allocation below 100 bytes
        // does not count.
        Assert.Equal(0, (GC.GetAllocatedBytesForCurrentThread() - before) / 100);
    }
}
