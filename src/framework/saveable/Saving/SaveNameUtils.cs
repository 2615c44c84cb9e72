using System.Globalization;

namespace KXFrameWork.SPojo;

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
