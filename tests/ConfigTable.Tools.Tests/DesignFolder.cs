/*
 * Gives a test a project folder of its own under the temporary directory, with helpers that fill
 * it and a Dispose that deletes it with all its contents.
 */
using MLib.Files;

namespace ConfigTable.Tools.Tests;

/// <summary>A designer's folder: workbooks in "excel", reg files in "reg", an index that pairs them.</summary>
public sealed class DesignFolder : IDisposable
{
    public string Root { get; } = Directory.CreateTempSubdirectory("sheets-tests").FullName;

    public string Excel => Root.Sub("excel");
    public string Reg => Root.Sub("reg");
    public string Xml => Root.Sub("xml");
    public string Index => Root.Sub("valuebundle/INDEX.xml");

    /// <summary>
    /// Callers look into this folder or write to it before any conversion has run, so it has to
    /// exist from the start.
    /// </summary>
    public DesignFolder() => Xml.CreateDir();

    public void Workbook(string name, params (string Name, object?[][] Rows)[] sheets) =>
        TestWorkbook.Write(Excel.Sub(name), sheets);

    public string RegFile(string name, string content) => Reg.Sub(name).WriteAllTextF(content);

    /// <summary>
    /// Each call replaces the whole index. Names go in unescaped, so they must hold no quotes,
    /// ampersands or angle brackets.
    /// </summary>
    public void Pairs(params (string Reg, string From)[] pairs) => Index.WriteAllText(
        "<root>" + pairs.Select(pair => $"<convert reg=\"{pair.Reg}\" from=\"{pair.From}\" need_translate=\"false\"/>").JoinC("") + "</root>");

    public string ReadXml(string name) => Xml.Sub(name).ReadAllText();

    public void Dispose() => Directory.Delete(Root, recursive: true);
}
