using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// The window that a world is shown in: it brings the player's input to the world, steps it and shows what its renderer has painted.
/// It belongs to the thread that made it, the world's.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    /// <summary>The preference that a player sets by F11.</summary>
    internal const string FillsScreen = "FillsScreen";

    private readonly World world;
    private readonly Renderer renderer;
    private readonly SDL_Window* window;
    private readonly EventReader events;
    private readonly InputMethod? inputMethod;
    private readonly bool isOffscreen;
    private readonly Action show;
    private readonly Stopwatch clock = new();
    private SDL_GLContextState* context;
    private GlGraphics? graphics;
    private Rect? textArea;
    private double steppedAt;
    private int picturesPerFrame;
    private bool isHeld;
    private string? wantedPicture;

    /// <summary>Opens a window that leaves some room around it on the player's screen.</summary>
    public GameWindow(World world, string title) : this(() => world, title, 0, 0) { }

    /// <summary>Opens a window for a world that another thread still fills.</summary>
    /// <param name="world">Asked for once the window is open. From then on the world belongs to this thread.</param>
    /// <param name="title">Shown above the window.</param>
    public GameWindow(Func<World> world, string title) : this(world, title, 0, 0) { }

    private GameWindow(Func<World> getWorld, string title, int width, int height)
    {
        isOffscreen = width > 0;
        show = Show;
        SystemMemory.KeepLittle();
        if (isOffscreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        else if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null)
        {
            // Wayland can't be there, and its library would complain. Nor can a message bus: that library would try to start one.
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11");
            SDL_setenv_unsafe("DBUS_SESSION_BUS_ADDRESS", "disabled:", 0);
        }
        // Fingers speak for themselves, and text that is being composed is shown by the field that it goes to.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        if (OperatingSystem.IsLinux() && !isOffscreen)
            InputMethod.Reserve();
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw Failure("There is no display that a window can open on");
        try
        {
            if (!isOffscreen)
                (width, height) = ComfortableSize();
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
            window = SDL_CreateWindow(title, width, height,
                SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
            if (window is null)
                throw Failure("The window can't be opened");
            MakeGraphics();
            // The world may still need some time.
            graphics!.WarmUp();
            world = getWorld();
        }
        catch
        {
            Close();
            throw;
        }
        world.Enter();
        renderer = world.System<Renderer>();
        if (!isOffscreen)
        {
            SDL_SetWindowMinimumSize(window, 640, 360);
            if (world.Preferences.GetInt(FillsScreen) == 1)
                SDL_SetWindowFullscreen(window, true);
        }
        events = new EventReader(world, window);
        events.Measure();
        world.Input.Clipboard = new SystemClipboard();
        if (OperatingSystem.IsLinux() && !isOffscreen)
        {
            DoubledButtons.LeaveOut();
            inputMethod = InputMethod.Open(world.Input, window);
        }
        world.Screen.CaptureWanted += Remember;
    }

    /// <summary>A window without a display: nobody sees it, <see cref="IGraphics.ReadScreen"/> gives the picture.</summary>
    public static GameWindow Offscreen(World world, int width, int height) => new(() => world, "", width, height);

    /// <summary>Shows a message to who may have neither a window nor a terminal, and waits until it was read.</summary>
    public static void Tell(string title, string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);

    public IGraphics Graphics => graphics!;

    public void SetIcon(Texture picture)
    {
        fixed (byte* pixels = picture.Pixels)
        {
            var surface = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PIXELFORMAT_RGBA32, (nint)pixels, picture.Width * 4);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>Plays the world until it quits.</summary>
    public void Run()
    {
        Step(0);
        using (var process = Process.GetCurrentProcess())
        {
            EngineConsole.Info($"First frame after {(DateTime.Now - process.StartTime).TotalMilliseconds:F0} ms, "
                + $"{world.Screen.Width} x {world.Screen.Height} pixels on {SDL_GetCurrentVideoDriver()}, {graphics!.Description}");
        }
        // Logging out, Ctrl+C and closing the terminal end the game like closing its window.
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Quit);

        var self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&GoOn, GCHandle.ToIntPtr(self));
        try
        {
            Play();
        }
        finally
        {
            SDL_RemoveEventWatch(&GoOn, GCHandle.ToIntPtr(self));
            self.Free();
        }
        world.Preferences.Save();
    }

    private void Play()
    {
        var pacer = new FramePacer();
        var nextSave = 0.0;
        clock.Start();
        while (!world.App.IsQuitting)
        {
            Step(SecondsSinceStep());
            if (steppedAt > nextSave)
            {
                nextSave = steppedAt + 5;
                world.Preferences.SaveLater();
            }

            if (!renderer.IsSeen)
            {
                // The game goes on, but nobody counts its steps. The window's return ends the wait.
                SDL_WaitEventTimeout(null, 100);
                continue;
            }
            var interval = Pace();
            var wait = pacer.Wait(clock.Elapsed.TotalSeconds, interval, isHeld);
            SDL_DelayPrecise((ulong)(wait * 1e9));
        }
    }

    /// <summary>After a long pause, the game goes on where it was instead of leaping ahead.</summary>
    private float SecondsSinceStep()
    {
        var before = steppedAt;
        steppedAt = clock.Elapsed.TotalSeconds;
        return (float)Math.Min(steppedAt - before, 1 / 3.0);
    }

    /// <summary>
    /// While the player moves or resizes the window, some systems don't return from reading the input. SDL then tells us, this way
    /// only, that it is time for a frame.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool GoOn(nint handle, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1 && GCHandle.FromIntPtr(handle).Target is GameWindow { world.App.IsQuitting: false } held)
        {
            held.events.Measure();
            held.world.Step(held.SecondsSinceStep(), held.show);
        }
        return true;
    }

    /// <summary>Reads the input, steps the world and shows the frame.</summary>
    public void Step(float seconds)
    {
        events.Read();
        renderer.IsSeen = IsSeen;
        world.Step(seconds, show);
    }

    private void Show()
    {
        FollowTextArea();
        if (!renderer.IsSeen)
            return;
        graphics!.Samples = world.Screen.Samples;
        graphics.Draw(renderer.Painter);
        SDL_GL_SwapWindow(window);
        if (wantedPicture is not null)
            SavePicture();
        if (graphics.IsLost)
            Recover();
    }

    private void Remember(string file) => wantedPicture = file;

    private void SavePicture()
    {
        var file = wantedPicture!;
        wantedPicture = null;
        try
        {
            // Whoever waits for the file finds it whole.
            var draft = file + ".part";
            Png.Save(draft, graphics!.ReadScreen(), world.Screen.Width, world.Screen.Height);
            File.Move(draft, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Error($"The picture can't be saved: {e.Message}");
        }
    }

    public void Dispose()
    {
        world.Screen.CaptureWanted -= Remember;
        inputMethod?.Dispose();
        Close();
    }

    private void Close()
    {
        graphics?.Dispose();
        if (context is not null)
            SDL_GL_DestroyContext(context);
        if (window is not null)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>The graphics card was reset or changed. Everything that it held is made anew, textures as they are drawn.</summary>
    internal void Recover()
    {
        graphics!.Dispose();
        SDL_GL_DestroyContext(context);
        context = null;
        picturesPerFrame = 0;
        MakeGraphics();
    }

    private void Quit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        world.MainThread.Post(world.App.Quit);
    }

    /// <summary>False while the window is minimised, hidden or covered, as far as the system tells.</summary>
    private bool IsSeen => (SDL_GetWindowFlags(window)
        & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) == 0;

    private void MakeGraphics()
    {
        // A driver that can tell of a reset is asked to; others know no such thing and refuse.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
        context = SDL_GL_CreateContext(window);
        if (context is null)
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
            context = SDL_GL_CreateContext(window);
        }
        if (context is null)
            throw Failure("The graphics driver has no OpenGL 3.3");
        graphics = new GlGraphics(name => SDL_GL_GetProcAddress(name));
    }

    /// <summary>Lets the display set the pace where it can, and gives the seconds that a frame takes then.</summary>
    private double Pace()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        double display = mode is not null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        double target = world.Time.TargetFrameRate < 1 ? display : world.Time.TargetFrameRate;
        var pictures = Math.Max(1, (int)Math.Round(display / target));
        if (pictures != picturesPerFrame)
        {
            picturesPerFrame = pictures;
            isHeld = SDL_GL_SetSwapInterval(pictures);
        }
        return isHeld ? pictures / display : 1 / target;
    }

    /// <summary>Tells the input method where text is being typed.</summary>
    private void FollowTextArea()
    {
        if (world.Input.TextArea == textArea)
            return;
        textArea = world.Input.TextArea;
        if (textArea is not { } area)
        {
            SDL_StopTextInput(window);
            inputMethod?.Follow(null);
            return;
        }
        var density = events.Density;
        var place = new SDL_Rect
        {
            x = (int)(area.x / density),
            y = (int)((world.Screen.Height - area.Top) / density),
            w = (int)(area.width / density),
            h = (int)(area.height / density),
        };
        SDL_SetTextInputArea(window, &place, 0);
        SDL_StartTextInput(window);
        inputMethod?.Follow(place);
    }

    private static (int Width, int Height) ComfortableSize()
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free))
            return (1280, 720);
        var width = Math.Min(free.w, free.h * 16 / 9) * 4 / 5;
        return (width, width * 9 / 16);
    }

    private DesktopException Failure(string what) => new($"{what} ({SDL_GetError()}){MissingLibraries.Advice(!isOffscreen)}");
}

/// <summary>Says how long to wait after a frame, so that they come at an even rate.</summary>
internal sealed class FramePacer
{
    private double last;

    /// <param name="now">Seconds on any clock.</param>
    /// <param name="interval">Seconds that a frame should take.</param>
    /// <param name="isHeld">
    /// Showing a picture waits for the display, so a frame that comes nearly on time is on time. Only where that wait
    /// fails to happen, as for a covered window, there is something left to wait for.
    /// </param>
    public double Wait(double now, double interval, bool isHeld)
    {
        var due = last + interval;
        if (now >= due - (isHeld ? interval * 0.2 : 0))
        {
            last = now;
            return 0;
        }
        last = due;
        return due - now;
    }
}

internal sealed class SystemClipboard : Clipboard
{
    public override string Text
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }
}
