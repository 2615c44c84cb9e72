/*
 * Covers three parts of the desktop layer. GameWindowTests pushes made-up SDL events, steps an
 * offscreen window so that it reads them, and looks at the resulting Input. FramePacerTests runs
 * the pacer against a simulated clock, without really waiting. DoubledButtonsTests lays out X11
 * events in raw memory and asks DoubledButtons which of them to leave out.
 */
using System.Buffers.Binary;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop.Tests.Window;

public sealed unsafe class GameWindowTests : OffscreenTest
{
    private Input Input => World.Input;

    /// <summary>
    /// SDL copies the event into its queue, so a pointer to the parameter is enough. Input changes
    /// only at the next Window.Step.
    /// </summary>
    private static void Send(SDL_Event e) => SDL_PushEvent(&e);

    private static SDL_Event Button(SDL_EventType type, SDLButton button) =>
        new() { button = new() { type = type, button = (byte)button, down = type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, x = 10, y = 2 } };

    private static SDL_Event Key(SDL_EventType type, SDL_Keycode code) =>
        new() { key = new() { type = type, key = code, down = type == SDL_EventType.SDL_EVENT_KEY_DOWN } };

    /// <summary>
    /// SDL gives finger positions as fractions of the window, counted from the top left. In this
    /// window of 64 by 32, x = 0.5 becomes 32 and y = 0.25 becomes 32 - 8 = 24.
    /// </summary>
    private static SDL_Event Finger(SDL_EventType type, ulong id, float x) =>
        new() { tfinger = new() { type = type, fingerID = (SDL_FingerID)id, x = x, y = 0.25f } };

    private static SDL_Event Change(SDL_EventType type) => new() { window = new() { type = type } };

    [GraphicsFact]
    public void Points_count_from_the_bottom_left()
    {
        Send(Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDLButton.SDL_BUTTON_RIGHT));
        Window.Step(0);
        // The event lies 2 below the top, hence 32 - 2 = 30. The right button has index 1 and the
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
        // No release is sent for the key or the button, so losing the focus must clear both.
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
        // Numbers are the lowest free ones, not SDL's ids. Finger 900 gave up 1, which finger 12
        // takes over, while finger 7 keeps 2.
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
            letters.Changed(3, 3, 10, 10);
            Window.Step(1 / 60f);
        }
        // The first frames may allocate while things are set up, so they are left out of the
        // measurement.
        for (var i = 0; i < 10; i++)
            Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Frame();
        // Integer division gives the average of whole bytes per frame on this thread.
        Assert.Equal(0, (GC.GetAllocatedBytesForCurrentThread() - before) / 100);
    }
}

public sealed class FramePacerTests
{
    /// <summary>A frame's work and the display's wait for its next picture, in milliseconds; then the frames of a second.</summary>
    [Theory]
    [InlineData(4, 0, 60)]
    [InlineData(25, 0, 40)]
    [InlineData(4, 16.7, 60)]
    [InlineData(4, 16.2, 62)]
    public void Frames_come_at_an_even_rate(double work, double display, int frames)
    {
        var pacer = new FramePacer();
        double now = 5;
        // Lets the pacer settle before frames are counted.
        for (var i = 0; i < 10; i++)
            Next();
        var start = now;
        var count = 0;
        for (; now < start + 1; count++)
            Next();
        // One frame either way allows for where the second begins and ends. A display picture
        // every 16.2 ms gives 1000 / 16.2, about 62 frames, so a display that holds frames sets
        // the rate even above the 60 asked for.
        Assert.InRange(count, frames - 1, frames + 1);

        void Next()
        {
            now += work / 1000;
            // Moves the clock to the display's next picture: at 20 ms with one every 16.2 ms, 1.23
            // is rounded up to 2, which gives 32.4 ms. The tiny addend sends a time that is
            // exactly on a picture to the one after it.
            if (display > 0)
                now = Math.Ceiling(now / display * 1000 + 1e-6) * display / 1000;
            now += pacer.Wait(now, 1 / 60.0, isHeld: display > 0);
        }
    }
}

/// <summary>
/// Presses and releases that come from the mouse itself are left out and those of the shared
/// pointer kept, so a click is not counted twice. Wheel buttons and motion are kept even from the
/// mouse.
/// </summary>
public sealed unsafe class DoubledButtonsTests
{
    private const int SharedPointer = 2, Mouse = 9, Press = 4, Release = 5, Motion = 6;

    /// <summary>Events lie in memory as X11 lays them out on 64-bit machines.</summary>
    [Theory]
    [InlineData(Press, SharedPointer, 1, false)]
    [InlineData(Press, Mouse, 1, true)]
    [InlineData(Release, SharedPointer, 3, false)]
    [InlineData(Release, Mouse, 3, true)]
    [InlineData(Press, Mouse, 8, true)]
    [InlineData(Press, Mouse, 4, false)] // The wheel
    [InlineData(Release, Mouse, 7, false)]
    [InlineData(Motion, Mouse, 0, false)]
    public void A_button_is_told_by_the_shared_pointer_alone(int kind, int device, int button, bool isLeftOut)
    {
        Span<byte> all = stackalloc byte[192], data = stackalloc byte[192];
        all.Clear();
        data.Clear();
        Write(data, 48, device);
        // This second device field is the mouse in every case, so the outcome must depend on the
        // field at 48 alone.
        Write(data, 52, Mouse);
        Write(data, 56, button);
        Write(all, 0, 35);
        Write(all, 36, kind);
        // Pins both blocks, as the event holds the raw address of its details at offset 48 and Has
        // follows it.
        fixed (byte* e = all, details = data)
        {
            *(byte**)(e + 48) = details;
            Assert.Equal(isLeftOut, DoubledButtons.Has((nint)e));
        }

        static void Write(Span<byte> to, int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(to[at..], value);
    }
}
