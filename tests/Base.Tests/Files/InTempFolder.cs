using MLib.Files;

namespace Base.Tests.Files;

/// <summary>Gives each test an empty folder.</summary>
public abstract class InTempFolder : IDisposable
{
    protected string Root { get; } = Directory.CreateTempSubdirectory("base-tests").FullName;

    public void Dispose()
    {
        Directory.Delete(Root, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Writes a file, whose folders come into being.</summary>
    protected string Write(string path, string text = "") => Root.Sub(path).WriteAllTextF(text);

    /// <summary>All files below a folder, as sorted relative paths.</summary>
    protected string Tree(string folder) => string.Join(' ', Directory
        .EnumerateFiles(Root.Sub(folder), "*", SearchOption.AllDirectories)
        .Select(Root.Sub(folder).GetRelativePath).Order(StringComparer.Ordinal));
}
