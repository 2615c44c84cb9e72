using MLib.Files;

namespace Resources.Tests.Mods;

/// <summary>The player's folder of mods, which is empty again afterwards.</summary>
public abstract class TestMods : IDisposable
{
    protected static string Folder => ModPathHelper.AllModDeployRoot;

    /// <summary>Writes a mod; each file is a path and its text.</summary>
    protected static string Write(string name, params (string Path, string Text)[] files) => WriteTo(Folder.Sub(name), files);

    protected static string WriteTo(string root, params (string Path, string Text)[] files)
    {
        root.CreateDir();
        foreach (var (path, text) in files)
            root.Sub(path).WriteAllText(text);
        return root;
    }

    public virtual void Dispose()
    {
        foreach (var root in (string[])[Folder, ModPathHelper.AllModStreamedRoot, ModPathHelper.AllModDeployRootLegacy])
            root.ClearDirectory();
        ModPathHelper.BuildStreamedMods(null);
        ModPathHelper.SetExternalMods(null);
        GC.SuppressFinalize(this);
    }
}
