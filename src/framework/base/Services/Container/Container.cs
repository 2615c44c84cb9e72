using System.Diagnostics;

namespace KXFrameWork.Common;

/// <summary>
/// The program's services that are more than one implementation behind a slot: named ones, new ones for each resolve, ones
/// known only by their type at run time. A service in a slot (<see cref="Solo{T}"/>) is found here too, and first.
/// </summary>
public static partial class Container
{
    private static readonly InterlockedFlag autoBooted = new();
    private static readonly InterlockedFlag warnedNoAutoBoot = new();

    /// <summary>Whoever resolves what is missing gets null; when this is off, an exception.</summary>
    public static bool HideResolveException { get; set; } = true;

    /// <summary>The first use may start the boot.</summary>
    public static bool AutoBoot { get; set; }

    /// <summary>Whether TryResolve tells of what is missing, where the caller doesn't say.</summary>
    public static bool WarnTryResolveFail { get; set; }

    /// <summary>What holds the services; the boot installs it.</summary>
    public static IContainer? Locator { get; internal set; }

    public static IContainer? I => Locator;
    public static bool Inited => Locator is not null || autoBooted.Value;

    /// <summary>A line for each registration, see <see cref="ContanierDumper"/>.</summary>
    public static string[] Registed => Locator!.Registed;

    /// <summary>True when there is a container, after a boot if that is allowed.</summary>
    public static bool TryInitIf()
    {
        if (Locator is not null)
            return true;
        if (!AutoBoot && !autoBooted.Value)
        {
            Mini.ThrowIfFalse(HideResolveException, "MW程序编写错误：Container没有被初始化，没有设置AutoBoot");
            if (warnedNoAutoBoot.TrySetFlag())
                Mini.Warn("Container没有被初始化，没有自动设AutoBoot\r\n{0}", new StackTrace(fNeedFileInfo: true));
            return false;
        }
        if (autoBooted.TrySetFlag())
        {
            Mini.Warn("Container自动Boot");
            Mini.ShowFullStackTrace(true);
        }
        BootLoader.Toucher.Do("Container");
        Mini.ThrowIfTrue(Locator is null, "MW程序编写错误，BootLoader后无法找到Container");
        return true;
    }

    public static IContainer? NewEmptyContainer(string name) => TryInitIf() ? Locator!.NewEmptyContainer(name) : null;
}
