namespace KXFrameWork.SPojo;

/// <summary>All that the object has under a key: first what its class declares, then ints, floats and texts.</summary>
public abstract partial class SaveablePojoDynamic
{
    /// <summary>A key under which there are values of two types comes twice.</summary>
    [SPojoIgnore] public IEnumerable<string> KeysEx => KeyValuesEx.Select(static one => one.Key);

    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> KeyValuesEx => Members("int", "float", "string");
    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> IntKeyValuesEx => Members("int");
    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> FloatKeyValuesEx => Members("float");
    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> StringKeyValuesEx => Members("string");

    private IEnumerable<KeyValuePair<string, string>> Members(params string[] types)
    {
        foreach (var (name, type, value) in EnumSimpleAttrsAsString())
            if (types.Contains(type))
                yield return KeyValuePair.Create(name, value);
        foreach (var type in types)
            foreach (var one in type switch
            {
                "int" => Texts(__ExtraIntMembers),
                "float" => Texts(__ExtraFloatMembers),
                _ => Texts(__ExtraStringMembers),
            })
                yield return one;
    }

    private static IEnumerable<KeyValuePair<string, string>> Texts<T>(AbstractSaveableDictionary<T>? members) =>
        members?.Select(static one => KeyValuePair.Create(one.Key, SavedText.Of(one.Value!))) ?? [];
}
