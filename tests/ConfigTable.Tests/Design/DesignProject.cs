/*
 * Gives each test a design project of its own in a fresh temporary folder. Tests write rows with
 * Xml, read them back with Load or run tools on Context, and Dispose deletes the folder.
 */
using MLib.Files;

namespace ConfigTables.Design;

/// <summary>The folders of a design project, with XML files that a test writes.</summary>
public sealed class DesignProject : IDisposable
{
    /// <summary>
    /// Root is set by its initializer, which runs before this body, so the folders can be derived
    /// from it.
    /// </summary>
    public DesignProject(CTContext? tables = null) => Context = new(
        tables ?? TestTables.NewContext(), Root.Sub("src"), Root.Sub("temp"), Root.Sub("out"), "", nocreate: false);

    public string Root { get; } = Directory.CreateTempSubdirectory("design-tests").FullName;
    public SimpleBeanDictContext Context { get; }

    /// <param name="minutesAgo">When it was written.</param>
    public string Xml(string name, string rows, int minutesAgo = 10)
    {
        var file = Context.XmlPath.Sub(name).WriteAllTextF($"<root>{rows}</root>");
        File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddMinutes(-minutesAgo));
        return file;
    }

    public Dictionary<string, Dictionary<string, BaseBean>> Load()
    {
        Dictionary<string, Dictionary<string, BaseBean>> values = [];
        new XMLBDLoader(Context).LoadAll(values, null);
        return values;
    }

    public void Dispose() => Directory.Delete(Root, recursive: true);
}
