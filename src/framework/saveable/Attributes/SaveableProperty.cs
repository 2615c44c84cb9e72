using System.Reflection;

namespace KXFrameWork.SPojo;

/// <summary>A property as its class declares it.</summary>
/// <param name="IsPublic">It can be read or written from everywhere.</param>
public readonly record struct SaveableProperty(string Name, Type Type, bool IsPublic, SaveableMarks Marks)
{
    /// <summary>The properties of the class itself first, then those of its base, and so on.</summary>
    internal static IEnumerable<SaveableProperty> Of(Type type) =>
        from property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        where property.GetIndexParameters().Length == 0
        select new SaveableProperty(
            property.Name, property.PropertyType, property.GetAccessors().Length > 0, MarksOf(property));

    internal static SaveableMarks MarksOf(MemberInfo member)
    {
        var marks = SaveableMarks.None;
        foreach (var one in member.GetCustomAttributes(inherit: false))
            marks |= one switch
            {
                SPojoIncludeAttribute => SaveableMarks.Include,
                SPojoIgnoreAttribute => SaveableMarks.Ignore,
                SPojoPrivateAttribute => SaveableMarks.Private,
                SPojoPublicAttribute => SaveableMarks.Public,
                SPojoNeedFullControlToWriteAttribute => SaveableMarks.NeedFullControlToWrite,
                SPojoFreeWriteAttribute => SaveableMarks.FreeWrite,
                _ => SaveableMarks.None,
            };
        return marks;
    }
}
