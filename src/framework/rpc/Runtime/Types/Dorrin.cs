using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>The types of the dispatch context that the program runs with.</summary>
public static class Dorrin
{
    private static DorrinContext? context;

    public static DorrinContext Context => context ?? throw new MWCodeBugException("TolvarCenter没有及时Boot");

    public static void Boot(DorrinContext c) => context = c;

    public static void AddAssemblies(string reason, params Assembly?[] asms) => Context.AddAssemblies(reason, asms);
}
