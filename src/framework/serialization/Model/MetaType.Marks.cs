using System.ComponentModel;
using System.Reflection;

namespace KXProtoBuf;

// What the marks on the type say, taken over when the model gets to know it.
public sealed partial class MetaType
{
    internal void ReadMarks()
    {
        // A base or interface may list this type as derived from it.
        for (var parent = Type.BaseType; parent is not null; parent = parent.BaseType)
            AddParent(parent);
        foreach (var parent in Type.GetInterfaces())
            AddParent(parent);

        var contract = Type.GetCustomAttribute<ProtoContractAttribute>(inherit: false);
        EnumPassthru = contract?.EnumPassthruIfSet ?? Type.IsDefined(typeof(FlagsAttribute));
        if (Type.IsEnum)
            return;
        if (contract is not null)
        {
            UseConstructor = !contract.SkipConstructor;
            IsGroup = contract.IsGroup;
            Surrogate = contract.Surrogate;
        }
        foreach (var include in Type.GetCustomAttributes<ProtoIncludeAttribute>(inherit: false))
            AddSubType(include.Tag, include.KnownType, include.DataFormat);
        foreach (var marked in new ContractMarks(Type, Model.InferTagFromNameDefault).GetMembers())
            AddMarked(marked);
        Callbacks.ReadMarks();
    }

    /// <summary>Null when any number is allowed.</summary>
    internal EnumPair[]? GetEnumMap() => EnumPassthru
        ? null
        : [.. Type.GetFields(BindingFlags.Public | BindingFlags.Static).Select(one =>
        {
            var raw = one.GetRawConstantValue()!;
            var wireValue = one.GetCustomAttribute<ProtoEnumAttribute>()?.Value ?? unchecked((int)Convert.ToInt64(raw, null));
            return new EnumPair(wireValue, raw, Type);
        })];

    private void AddParent(Type parent)
    {
        if (parent.IsDefined(typeof(ProtoIncludeAttribute), inherit: false))
            _ = Model[parent];
    }

    private void AddMarked(ContractMarks.Marked marked)
    {
        var (member, tag, settings) = marked;
        var added = Add(tag, member);
        if (settings is not null)
        {
            added.DataFormat = settings.DataFormat;
            added.IsRequired = settings.IsRequired;
            added.IsPacked = settings.IsPacked;
            added.OverwriteList = settings.OverwriteList;
            added.AsReference = settings.AsReference;
            added.DynamicType = settings.DynamicType;
        }
        if (member.GetCustomAttribute<ProtoMapAttribute>() is { } map)
        {
            added.MapKeyFormat = map.KeyFormat;
            added.MapValueFormat = map.ValueFormat;
        }
        if (member.GetCustomAttribute<DefaultValueAttribute>() is { Value: { } value })
            added.DefaultValue = ParseDefault(added.MemberType, value);
        FindSpecified(added);
    }

    /// <summary>A member X can be switched by a method ShouldSerializeX or by a bool XSpecified.</summary>
    private void FindSpecified(ValueMember added)
    {
        const BindingFlags instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        var name = added.Member!.Name;
        if (Type.GetMethod("ShouldSerialize" + name, instance, []) is { } method && method.ReturnType == typeof(bool))
            added.GetSpecified = owner => (bool)method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, null, null)!;
        else if (Type.GetField(name + "Specified", instance) is { } field && field.FieldType == typeof(bool))
            SwitchBy(new(field), canSet: true);
        else if (Type.GetProperty(name + "Specified", instance) is { CanRead: true } property && property.PropertyType == typeof(bool))
            SwitchBy(new(property, property.GetSetMethod(nonPublic: true)), property.CanWrite);

        void SwitchBy(MemberAccess<bool> access, bool canSet)
        {
            added.GetSpecified = access.Get;
            added.SetSpecified = canSet ? access.Set : null;
        }
    }

    private static object? ParseDefault(Type type, object value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        return type.IsInstanceOfType(value) ? value
            : value is string text ? TypeDescriptor.GetConverter(type).ConvertFromInvariantString(text)
            : type.IsEnum ? Enum.ToObject(type, value)
            : Convert.ChangeType(value, type, System.Globalization.CultureInfo.InvariantCulture);
    }
}
