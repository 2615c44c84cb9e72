using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Text that an input method composes, on X11. SDL could speak with it, too, but would crash as soon as the input method has
/// ended. Here it may end, and begin again, at any time.
/// </summary>
internal sealed unsafe partial class InputMethod : IDisposable
{
    private const string X11 = "libX11.so.6";
    private const int AllOfLocale = 6, KeyPress = 2, FocusIn = 9, FocusOut = 10, SelectionNotify = 31;
    private const nint PreeditCallbacks = 0x2, PreeditNothing = 0x8, StatusNothing = 0x400;

    /// <summary>Names the player's input method; null when there is none.</summary>
    private static string? modifiers;

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(0.3);

    private readonly Input input;
    private readonly nint display, window, askingWindow;
    private readonly GCHandle self;
    private readonly List<Rune> composed = [];

    /// <summary>0 while there is no input method.</summary>
    private nint context;

    /// <summary>Where text is being typed, if it is.</summary>
    private (short X, short Y)? place;

    private InputMethod(Input input, nint display, nint window)
    {
        (this.input, this.display, this.window) = (input, display, window);
        askingWindow = XCreateSimpleWindow(display, window, 0, 0, 1, 1, 0, 0, 0);
        self = GCHandle.Alloc(this);
        SDL_SetX11EventHook(&Look, GCHandle.ToIntPtr(self));
    }

    /// <summary>Before there is a display: keeps SDL from speaking with the input method itself.</summary>
    public static void Reserve()
    {
        if (Environment.GetEnvironmentVariable("XMODIFIERS") is not { } set || !set.Contains("@im=") || set.Contains("@im=none") || set.Contains("@im=local"))
            return;
        modifiers = set;
        SDL_setenv_unsafe("XMODIFIERS", "@im=none", 1);
    }

    /// <summary>Null where there is none, or the system has another way to it.</summary>
    public static InputMethod? Open(Input input, SDL_Window* window)
    {
        var facts = SDL_GetWindowProperties(window);
        return modifiers is not null && SDL_GetPointerProperty(facts, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0) is not 0 and var display
            ? new(input, display, (nint)SDL_GetNumberProperty(facts, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0)) : null;
    }

    /// <param name="area">The field that text goes to, in units of the window; null for none.</param>
    public void Follow(SDL_Rect? area)
    {
        place = area is { } field ? ((short)field.x, (short)(field.y + field.h)) : null;
        if (context == 0 && place is null)
            return;
        var hadText = composed.Count > 0;
        // Not every input method takes it back by itself.
        if (place is null)
            composed.Clear();
        if (!Answers())
            return;
        // It may have begun after the game, or anew.
        if (context == 0)
            Begin();
        if (context == 0)
            return;
        if (place is not { } spot)
        {
            if (hadText)
                XFree(Xutf8ResetIC(context));
            XUnsetICFocus(context);
            return;
        }
        // The list of words goes below the field.
        var list = XVaCreateNestedList(0, Name("spotLocation"u8), &spot, null, null, null, null, null, null, 0);
        XSetICValues(context, Name("preeditAttributes"u8), list, 0);
        XFree(list);
        XSetICFocus(context);
    }

    public void Dispose()
    {
        SDL_SetX11EventHook(null, 0);
        // What is left ends with the display: the input method may no longer answer.
        context = 0;
    }

    private static InputMethod Of(nint handle) => (InputMethod)GCHandle.FromIntPtr(handle).Target!;

    private static byte* Name(ReadOnlySpan<byte> literal) => (byte*)Unsafe.AsPointer(ref MemoryMarshal.GetReference(literal));

    /// <summary>
    /// The library waits for the input method's answers for good, and so would the game when it hangs. So it is asked first for
    /// something that anybody may ask, which needs no waiting. For one that has ended the display answers.
    /// </summary>
    private bool Answers()
    {
        var name = modifiers![(modifiers!.IndexOf("@im=", StringComparison.Ordinal) + 4)..].Split('@')[0];
        var subject = XInternAtom(display, "TRANSPORT", 0);
        var e = stackalloc byte[192];
        // Late answers to earlier questions.
        while (XCheckTypedWindowEvent(display, askingWindow, SelectionNotify, e) != 0) { }
        XConvertSelection(display, XInternAtom(display, "@server=" + name, 0), subject, subject, askingWindow, 0);
        for (var asked = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(asked) < patience; Thread.Sleep(1))
        {
            if (XCheckTypedWindowEvent(display, askingWindow, SelectionNotify, e) != 0)
                return true;
        }
        return false;
    }

    /// <summary>Leaves things as they are when there is no input method.</summary>
    private void Begin()
    {
        // The library finds it by the player's language and settings, which it takes from the process.
        var before = Marshal.PtrToStringUTF8(SetLocale(AllOfLocale, null));
        SetLocale(AllOfLocale, "");
        XSetLocaleModifiers(modifiers);
        var method = XOpenIM(display, 0, 0, 0);
        XSetLocaleModifiers("");
        SetLocale(AllOfLocale, before);
        if (method == 0)
            return;
        var handle = GCHandle.ToIntPtr(self);
        var ended = new Callback(handle, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&Ended);
        XSetIMValues(method, Name("destroyCallback"u8), &ended, 0);

        var start = new Callback(handle, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, int>)&Start);
        var draw = new Callback(handle, (nint)(delegate* unmanaged[Cdecl]<nint, nint, Change*, void>)&Draw);
        var done = new Callback(handle, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&Done);
        var caret = new Callback(handle, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&Caret);
        var shown = XVaCreateNestedList(0, Name("preeditStartCallback"u8), &start, Name("preeditDrawCallback"u8), &draw,
            Name("preeditDoneCallback"u8), &done, Name("preeditCaretCallback"u8), &caret, 0);
        context = XCreateIC(method, Name("inputStyle"u8), PreeditCallbacks | StatusNothing, Name("clientWindow"u8), window,
            Name("focusWindow"u8), window, Name("preeditAttributes"u8), shown, 0);
        XFree(shown);
        // Some show by themselves what is being composed.
        if (context == 0)
            context = XCreateIC(method, Name("inputStyle"u8), PreeditNothing | StatusNothing, Name("clientWindow"u8), window, Name("focusWindow"u8), window, null, 0, 0);
    }

    private void Show() => input.Post(new(InputKind.Composing) { Text = string.Concat(composed) });

    /// <summary>Text that is ready comes as a key that there isn't. False when it was ours.</summary>
    private bool Read(byte* e)
    {
        if (*(int*)e != KeyPress || ((KeyEvent*)e)->Key != 0)
            return true;
        XFilterEvent(e, 0);
        var text = stackalloc byte[4096];
        nint symbol;
        int status;
        var length = Xutf8LookupString(context, e, text, 4096, &symbol, &status);
        if (length <= 0 || status < 0)
            return true;
        input.Post(new(InputKind.Text) { Text = Encoding.UTF8.GetString(text, length) });
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Look(nint handle, nint e)
    {
        if (DoubledButtons.Has(e))
            return false;
        var method = Of(handle);
        if (method.context == 0)
            return true;
        if (*(int*)e is FocusIn or FocusOut && method.Answers())
        {
            if (method.place is not null && *(int*)e == FocusIn)
                XSetICFocus(method.context);
            else
                XUnsetICFocus(method.context);
        }
        return method.Read((byte*)e);
    }

    /// <summary>The library frees the context after this.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ended(nint method, nint handle, nint nothing)
    {
        var ended = Of(handle);
        ended.context = 0;
        ended.composed.Clear();
        ended.Show();
    }

    /// <summary>As long as it likes.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Start(nint context, nint handle, nint nothing) => -1;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Draw(nint context, nint handle, Change* change)
    {
        var (method, composed) = (Of(handle), Of(handle).composed);
        var first = Math.Clamp(change->First, 0, composed.Count);
        composed.RemoveRange(first, Math.Clamp(change->Length, 0, composed.Count - first));
        if (change->Text is not null && change->Text->Start != 0)
        {
            if (change->Text->IsWide != 0)
                composed.InsertRange(first, new ReadOnlySpan<Rune>((void*)change->Text->Start, change->Text->Length));
            else
                composed.InsertRange(first, Marshal.PtrToStringUTF8(change->Text->Start)!.EnumerateRunes());
        }
        method.Show();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Done(nint context, nint handle, nint nothing)
    {
        Of(handle).composed.Clear();
        Of(handle).Show();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Caret(nint context, nint handle, nint change)
    {
    }

    private readonly record struct Callback(nint Data, nint Function);

    [StructLayout(LayoutKind.Sequential)]
    private struct Change
    {
        public int Caret, First, Length;
        public Characters* Text;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Characters
    {
        public ushort Length;
        public nint Feedback;
        public int IsWide;
        public nint Start;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct KeyEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display, Window, Root, Child, Time;
        public int X, Y, RootX, RootY, State, Key;
    }

    [LibraryImport("libc", EntryPoint = "setlocale", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint SetLocale(int category, string? name);

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XSetLocaleModifiers(string? modifiers);

    [LibraryImport(X11)]
    private static partial nint XCreateSimpleWindow(nint display, nint parent, int x, int y, uint width, uint height, uint border, nuint borderColor, nuint color);

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(X11)]
    private static partial int XConvertSelection(nint display, nint selection, nint target, nint property, nint requestor, nint time);

    [LibraryImport(X11)]
    private static partial int XCheckTypedWindowEvent(nint display, nint window, int type, byte* e);

    [LibraryImport(X11)]
    private static partial nint XOpenIM(nint display, nint resources, nint name, nint type);

    // These take as many pairs of names and values as one likes, and 0 at their end.

    [LibraryImport(X11)]
    private static partial nint XSetIMValues(nint method, byte* name, Callback* value, nint end);

    [LibraryImport(X11)]
    private static partial nint XCreateIC(
        nint method, byte* name1, nint value1, byte* name2, nint value2, byte* name3, nint value3, byte* name4, nint value4, nint end);

    [LibraryImport(X11)]
    private static partial nint XSetICValues(nint context, byte* name, nint value, nint end);

    [LibraryImport(X11)]
    private static partial nint XVaCreateNestedList(
        int unused, byte* name1, void* value1, byte* name2, void* value2, byte* name3, void* value3, byte* name4, void* value4, nint end);

    [LibraryImport(X11)]
    private static partial void XSetICFocus(nint context);

    [LibraryImport(X11)]
    private static partial void XUnsetICFocus(nint context);

    [LibraryImport(X11)]
    private static partial nint Xutf8ResetIC(nint context);

    [LibraryImport(X11)]
    private static partial int Xutf8LookupString(nint context, byte* e, byte* text, int size, nint* symbol, int* status);

    [LibraryImport(X11)]
    private static partial int XFilterEvent(byte* e, nint window);

    [LibraryImport(X11)]
    private static partial int XFree(nint memory);
}
