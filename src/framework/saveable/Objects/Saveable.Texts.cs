namespace KXFrameWork.SPojo;

/// <summary>Attributes as text, for tools that know nothing of the class. They show texts, ints and floats.</summary>
public abstract partial class Saveable
{
    /// <summary>The attribute is declared by the class. A name that is the library's own is logged, and counts as declared.</summary>
    protected bool IsDefined(string attr) =>
        Refused(attr, "程序编写错误：{0}.IsDefined({1})：属性名称不能以字母_开头") || Types[attr] is not null;

    /// <returns>False when the class declares no such attribute.</returns>
    /// <param name="data">Null while there is no value.</param>
    /// <param name="type">"string", "int" or "float".</param>
    public bool GetIntFloatStrAsString(string attr, out string? data, out string? type)
    {
        (data, type) = (null, null);
        if (Refused(attr, "程序编写错误：{0}.GetAsString({1})：属性名称不能以字母_开头"))
            return true;
        if (Types[attr] is not { } declared)
            return false;
        type = declared.TypeString
            ?? throw new Exception("App程序编写错误: SPojo.GetAsString {0}.{1}的类型{2}不支持".f(GetType(), attr, declared.Type));
        data = Read(new(attr, declared)) is { } stored ? SavedText.Of(stored) : null;
        return true;
    }

    /// <summary>The declared attributes that have a value.</summary>
    public IEnumerable<(string Name, string Type, string Value)> EnumSimpleAttrsAsString()
    {
        for (var i = 0; i < Types.Count; i++)
            if (Types[i] is { TypeString: { } text } type && Read(new(type.AttrName, type)) is { } stored)
                yield return (type.AttrName, text, SavedText.Of(stored));
    }

    /// <summary>Names of the declared attributes that have a value.</summary>
    public IEnumerable<string> EnumSimpleAttrNames() => EnumSimpleAttrsAsString().Select(static one => one.Name);
}
