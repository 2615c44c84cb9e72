using System.Runtime.Loader;

namespace KXFrameWork.Common;

/// <summary>
/// A start compiles thousands of methods. The runtime notes which they are, and with the next start compiles them on a thread
/// of its own, ahead of those who call them. A published program has little to compile, and writing the notes would take longer.
/// </summary>
public static class CompileAhead
{
    /// <summary>Best before anything else.</summary>
    /// <param name="folder">Keeps the notes. Where it can't, starts are slower and nothing else.</param>
    /// <param name="program">Their name.</param>
    public static void Begin(string folder, string program)
    {
        if (AppContext.TryGetSwitch("Compiled", out var isCompiled) && isCompiled)
            return;
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return;
        }
        AssemblyLoadContext.Default.SetProfileOptimizationRoot(folder);
        AssemblyLoadContext.Default.StartProfileOptimization(program + ".start");
    }

    /// <summary>The program can be used: what is compiled from now on isn't needed for a start.</summary>
    public static void End() => Task.Run(static () => AssemblyLoadContext.Default.StartProfileOptimization(null));
}
