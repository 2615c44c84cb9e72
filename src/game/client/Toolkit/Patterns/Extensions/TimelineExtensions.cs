using System.Reflection;

namespace Extensions;

/// <summary>Reaches what a type keeps to itself, as tools for authors may have to.</summary>
public static class TimelineExtensions
{
    public static T? GetPrivateFieldValue<T>(object obj, string propName) => (T?)FieldOf(obj, propName).GetValue(obj);
    public static void SetPrivateFieldValue<T>(object obj, string propName, T val) => FieldOf(obj, propName).SetValue(obj, val);

    /// <summary>The one that is declared nearest to the object's own type.</summary>
    private static FieldInfo FieldOf(object obj, string propName)
    {
        ArgumentNullException.ThrowIfNull(obj);
        for (var type = obj.GetType(); type is not null; type = type.BaseType)
        {
            if (type.GetField(propName, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is { } field)
                return field;
        }
        throw new ArgumentOutOfRangeException(nameof(propName), $"Field {propName} was not found in Type {obj.GetType().FullName}");
    }
}
