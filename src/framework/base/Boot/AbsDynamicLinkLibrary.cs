using System.Collections.Concurrent;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// The link class of a library. Its static <c>Link</c> links the libraries that this one needs, binds its services and
/// adds its boot steps; it runs nothing yet. Programs link on one thread, before they boot.
/// </summary>
public abstract class AbsDynamicLinkLibrary<T> where T : AbsDynamicLinkLibrary<T>
{
    private static bool linked;

    /// <summary>What <c>Link</c> asks first: when it is true there is nothing left to do.</summary>
    protected static bool Linked(string name) => DynamicLinker.Linked(ref linked, name);
}

/// <summary>A link class that shows up as a boot step of its own.</summary>
public abstract class AbsDynamicLinkLibraryAutoBootable<T> : AbsDynamicLinkLibrary<T>
    where T : AbsDynamicLinkLibraryAutoBootable<T>
{
    /// <param name="bootAction">The <c>Link</c> that asks: when the step runs, nothing is left to do.</param>
    protected static bool Linked(string name, Action bootAction)
    {
        if (Linked(name))
            return true;
        OrderedManualBootLoader.Add<T>(16, name, bootAction);
        return false;
    }
}

/// <summary>Keeps book of the libraries that were linked and the services that were bound.</summary>
public static class DynamicLinker
{
    public static readonly bool LogLink = KXRuntimeOptions.Has("Log_DynamicLink", false);
    public static readonly bool LogSoloBindInfo = KXRuntimeOptions.Has("Log_SoloBind_Info", false);
    public static readonly bool LogSoloBindWarn = KXRuntimeOptions.Has("Log_SoloBind_Warn", false);
    public static readonly bool SaveSoloList = KXRuntimeOptions.Has("Dump_SoloList", false);

    private static readonly ConcurrentDictionary<string, string> solos = [];
    private static int linkCount;
    private static int bindCount;

    /// <summary>True when the library was linked before; else marks it linked, and its caller does the linking.</summary>
    public static bool Linked(ref bool linked, string name)
    {
        if (linked)
            return true;
        KXBasic.Touch();
        if (LogLink)
            Mini.Info("Linked#{0:00}: {1}", linkCount++, name);
        linked = true;
        return false;
    }

    internal static int NextBind() => Interlocked.Increment(ref bindCount) - 1;

    public static void SoloAdded(string name, string impl)
    {
        if (SaveSoloList)
            solos[name] = impl;
    }

    public static void SaveSoloListIf()
    {
        if (!SaveSoloList)
            return;
        var file = PlatformAware.InTemp("Solos.txt");
        var entries = solos.OrderBy(one => one.Key, StringComparer.Ordinal).ToList();
        using (var writer = file.CreateStreamWriter())
        {
            foreach (var (name, impl) in entries)
                writer.WriteLine($"{name}\r\n\t{impl}");
        }
        Mini.Success("Solo信息存储成功[{0} {1}]", entries.Count, file);
    }
}

/// <summary>Gives the program its service container.</summary>
public sealed class ContainerLink : AbsDynamicLinkLibrary<ContainerLink>
{
    public static void Link()
    {
        if (!Linked("Container"))
            OrderedManualBootLoader.Add(typeof(ContainerImpl), 128, nameof(ContainerImpl), null, ContainerImpl.ColdBind);
    }
}
