/*
 * Links a library of its own and four of the framework twice over, boots, and reads from the
 * host's log that each was linked once and which steps came of it. Linking has to come before
 * OrderedManualBootLoader.Do, as it is what adds the steps.
 */
namespace Base.Tests.Boot;

public sealed class LinkTests
{
    private sealed class Library : AbsDynamicLinkLibraryAutoBootable<Library>
    {
        public static int Times { get; private set; }

        public static void Link()
        {
            // False at the first call for this name and true afterwards, so Times stays at 1.
            if (!Linked("Library", Link))
                Times++;
        }
    }

    [Fact]
    public void A_library_is_linked_once_and_seen_in_the_boot() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Log_DynamicLink", "Log_BootLoader_Info");
        HighResolutionTimerDefaultConfig.Enable = true;
        for (var i = 0; i < 2; i++)
        {
            Library.Link();
            KXFrameWork.Dynamic.MLib.Link();
            ContainerLink.Link();
            KXFrameWork.Dynamic.FastJson.Link();
            KXFrameWork.Dynamic.MLib461.Link();
        }
        OrderedManualBootLoader.Do();
        Assert.Equal(1, Library.Times);
        Assert.Equal(
            ["info Linked#00: Library", "info Linked#01: MLib", "info Linked#02: Container", "info Linked#03: FastJson",
             "info Linked#04: MLib461"],
            host.Lines.Where(one => one.Contains("Linked")));
        // Sorted by order, then name; ×× marks steps that are listed but not enabled, such as the
        // dumpers at 9999.
        Assert.Equal(
        [
            "√√#0016 Library", "√√#0016 MLib461", "√√#0128 ContainerImpl", "××#1024 FastJsonBooter",
            "√√#1024 GTimerHighResolutionImpl", "××#9999 ContanierDumper", "××#9999 SoloDumper",
        ], host.Lines.Where(one => one.Contains('#') && one.StartsWithG("info [")).Select(one => one[10..]));
        Assert.IsType<GTimerHighResolutionImpl>(GTimer.Instance);
    });
}
