using System.Collections;
using System.Globalization;

namespace KXFrameWork.SPojo;

/// <summary>Writes an object and all that it refers to: a record for each object, by its save name.</summary>
/// <param name="newRecord">Makes a record, which takes texts by attribute name.</param>
internal sealed class SavePass(IDictionary saved, Func<IDictionary> newRecord, bool includePrivate)
{
    public void Write(Saveable root)
    {
        root.PrepareIDRecussiveBeforeDump();
        foreach (var pojo in root.Family(ignoreNoPersistent: true, includePrivate))
        {
            var record = newRecord();
            saved[pojo.SaveNameG!] = record;
            foreach (var (attr, value) in pojo.Attributes)
                if ((includePrivate || attr.Type is not { Private: true }) && SavedText.OfAny(attr, value) is { } text)
                    record[attr.Name] = text;
        }
    }
}

/// <summary>The two parts of a save name.</summary>
public readonly record struct TypeIdPair(string Type, int Id)
{
    public bool EqualsG(TypeIdPair b) => this == b;
}

/// <summary>Names of objects in saved data: the type, a colon and the id.</summary>
public static class SaveNameUtils
{
    public static string GetSaveName(SPojoTypeContext typeContext, Type type, int id)
    {
        if (id < 0)
            KXUtils.LogError("程序编写错误，key [{0}] 不可以小于0。", id);
        return GetSaveName(typeContext.FamilyNameOf(type), id);
    }

    /// <summary>The type in a save name, or null when it is none.</summary>
    public static string? GetClassName(string saveName) => saveName.IndexOf(':') is >= 0 and var colon ? saveName[..colon] : null;

    /// <summary>Null when it is no save name.</summary>
    public static TypeIdPair? SplitSaveName(string saveName) =>
        GetClassName(saveName) is { } type
        && int.TryParse(saveName.AsSpan(type.Length + 1), NumberStyles.Integer, CultureInfo.InvariantCulture, out var id)
            ? new(type, id)
            : null;

    /// <summary>As <see cref="SplitSaveName"/>, for types that have a colon themselves.</summary>
    public static TypeIdPair? SplitSaveName0(string saveName) =>
        saveName.LastIndexOf(':') is > 0 and var colon
        && int.TryParse(saveName.AsSpan(colon + 1), NumberStyles.Integer, CultureInfo.InvariantCulture, out var id)
            ? new(saveName[..colon], id)
            : null;

    /// <param name="key">The id as text; null stands for 0.</param>
    public static string GetSaveName(SPojoTypeContext typeContext, Type type, string? key) =>
        GetSaveName(typeContext, type, key is null ? 0 : int.Parse(key, CultureInfo.InvariantCulture));

    internal static string GetSaveName(string family, int id) => string.Create(CultureInfo.InvariantCulture, $"{family}:{id}");
}
