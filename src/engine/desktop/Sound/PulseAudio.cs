using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>What a PulseAudio server tells of itself.</summary>
internal static unsafe partial class PulseAudio
{
    private const string Library = "libpulse.so.0";
    private const int Ready = 4, Running = 0;

    /// <summary>
    /// Whether there is a server that may one day have no output at all. Most load a module that puts a silent one in the place of
    /// the last.
    /// </summary>
    public static bool MayLoseAllOutputs()
    {
        try
        {
            return Ask();
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }

    private static bool Ask()
    {
        var loop = pa_mainloop_new();
        var context = pa_context_new(pa_mainloop_get_api(loop), "QinglanValley");
        var hasSilentOutput = false;
        var isKnown = false;
        if (pa_context_connect(context, 0, 0, 0) >= 0)
        {
            while (pa_context_get_state(context) < Ready && pa_mainloop_iterate(loop, 1, 0) >= 0) { }
            if (pa_context_get_state(context) == Ready)
            {
                var modules = pa_context_get_module_info_list(context, &Look, &hasSilentOutput);
                while (pa_operation_get_state(modules) == Running && pa_mainloop_iterate(loop, 1, 0) >= 0) { }
                pa_operation_unref(modules);
                isKnown = true;
            }
            pa_context_disconnect(context);
        }
        pa_context_unref(context);
        pa_mainloop_free(loop);
        return isKnown && !hasSilentOutput;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Look(nint context, Module* module, int end, bool* hasSilentOutput)
    {
        if (end == 0 && Marshal.PtrToStringUTF8(module->Name) == "module-always-sink")
            *hasSilentOutput = true;
    }

    /// <summary>The beginning of it.</summary>
    private readonly record struct Module(uint Index, nint Name);

    [LibraryImport(Library)]
    private static partial nint pa_mainloop_new();

    [LibraryImport(Library)]
    private static partial nint pa_mainloop_get_api(nint loop);

    [LibraryImport(Library)]
    private static partial int pa_mainloop_iterate(nint loop, int wait, nint result);

    [LibraryImport(Library)]
    private static partial void pa_mainloop_free(nint loop);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_context_new(nint api, string name);

    [LibraryImport(Library)]
    private static partial int pa_context_connect(nint context, nint server, int flags, nint spawn);

    [LibraryImport(Library)]
    private static partial int pa_context_get_state(nint context);

    [LibraryImport(Library)]
    private static partial nint pa_context_get_module_info_list(nint context, delegate* unmanaged[Cdecl]<nint, Module*, int, bool*, void> look, bool* data);

    [LibraryImport(Library)]
    private static partial int pa_operation_get_state(nint operation);

    [LibraryImport(Library)]
    private static partial void pa_operation_unref(nint operation);

    [LibraryImport(Library)]
    private static partial void pa_context_disconnect(nint context);

    [LibraryImport(Library)]
    private static partial void pa_context_unref(nint context);
}
