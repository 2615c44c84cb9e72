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
    public static (string Type, int Id)? SplitSaveName(string saveName) =>
        GetClassName(saveName) is { } type
        && int.TryParse(saveName.AsSpan(type.Length + 1), NumberStyles.Integer, CultureInfo.InvariantCulture, out var id)
            ? (type, id)
            : null;

    internal static string GetSaveName(string family, int id) => string.Create(CultureInfo.InvariantCulture, $"{family}:{id}");
}
