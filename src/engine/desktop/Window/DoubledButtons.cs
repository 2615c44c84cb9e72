using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// X11 tells of a button twice: for the mouse, and for the pointer that all mice share. SDL takes both for one press while the button
/// is down. But a window manager may hold the second back until it is up again, and a short click would be two.
/// </summary>
internal static unsafe class DoubledButtons
{
    private const int GenericEvent = 35, ButtonPress = 4, ButtonRelease = 5;

    public static void LeaveOut() => SDL_SetX11EventHook(&Look, 0);

    /// <summary>Whether an event tells of a button that the shared pointer tells of, too.</summary>
    public static bool Has(nint e)
    {
        var all = (Cookie*)e;
        if (all->Type != GenericEvent || all->Kind is not (ButtonPress or ButtonRelease) || all->Data is null)
            return false;
        // SDL reads the wheel, which is buttons 4 to 7, from the mouse alone.
        return all->Data->Device == all->Data->Source && all->Data->Button is < 4 or > 7;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Look(nint nothing, nint e) => !Has(e);

    [StructLayout(LayoutKind.Sequential)]
    private struct Cookie
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public uint Number;
        public DeviceEvent* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct DeviceEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public nuint Time;
        public int Device, Source, Button;
    }
}
