/*
 * Builds filled sample objects by reflection. DeepCreate starts with an empty set of types, and
 * Create makes one value and calls itself for items, keys, contents and members. That set is
 * shared by the whole descent and holds the types now being built, which ends recursion in types
 * that contain themselves. Null means that no value could be made, and each caller then leaves the
 * place out.
 */
using System.Collections;
using System.Reflection;

namespace KXProtoBuf;

public sealed partial class SerHelper
{
    /// <summary>
    /// Random.Next excludes its upper bound, so numbers run from 1 to 999,998.
    /// </summary>
    private const int MaxNumber = 999_999;

    /// <summary>An object whose members have values, and theirs in turn. Null for a type that there are no objects of.</summary>
    /// <param name="userCreator">May give a value for a member; null leaves it to the helper.</param>
    /// <param name="noDeep">Members stay as the constructor leaves them.</param>
    public object? DeepCreate(Type type, Func<MemberInfo, object?>? userCreator = null, bool noDeep = false) =>
        Create(type, userCreator, noDeep, []);

    /// <param name="path">The types around this value, none of which begins again inside it.</param>
    private object? Create(Type type, Func<MemberInfo, object?>? userCreator, bool noDeep, HashSet<Type> path)
    {
        // Interfaces are abstract too, so a member of such a type gets a value only from
        // userCreator.
        if (type.ContainsGenericParameters || type.IsAbstract || type.IsDefined(typeof(KXNoDeepCreateAttribute)))
        {
            SerHelperLogger.WarnOnce("跳过[" + type.GetSourceName() + "]");
            return null;
        }
        // Catches int?[] and List<int?>, but not List<decimal?>, since decimal is not a primitive
        // type.
        if (CannotBeDeseredDueToPBOrgBug(type))
        {
            SerHelperLogger.ErrorOnce("无法被PB使用(PBBUG)：[" + type.GetSourceName() + "]");
            return null;
        }
        // A boxed int? is simply a boxed int, so a value of the inner type serves.
        if (Nullable.GetUnderlyingType(type) is { } value)
            return Create(value, userCreator, noDeep, path);
        if (type == typeof(string))
            return "FAKE" + Random.Shared.Next(1, MaxNumber);
        if (type.IsPrimitive)
            return CreateNumber(type);
        // For a class A with a List<A> member the path is A, List<A>, and then A is refused, so
        // the list stays empty. Strings and primitives returned earlier and never enter the path.
        if (!path.Add(type))
            return null;
        var made = GetItemType(type) is { } itemType ? CreateList(type, itemType)
            : typeof(IDictionary).IsAssignableFrom(type) && type.IsGenericType ? CreateDictionary(type)
            : Fill(Activator.CreateInstance(type)!);
        // The path holds only the surrounding types; without this step a second member of the same
        // type would stay unfilled.
        path.Remove(type);
        return made;

        object CreateList(Type listType, Type item)
        {
            // OfType drops nulls, so a refused item type gives an empty collection and not one
            // with nulls in it.
            object[] items = [.. new[] { Create(item, userCreator, noDeep, path), Create(item, userCreator, noDeep, path) }.OfType<object>()];
            if (!listType.IsArray)
            {
                var list = (IList)Activator.CreateInstance(listType)!;
                foreach (var one in items)
                    list.Add(one);
                return list;
            }
            var array = Array.CreateInstance(item, items.Length);
            items.CopyTo(array, 0);
            return array;
        }

        object CreateDictionary(Type dictionaryType)
        {
            var dictionary = (IDictionary)Activator.CreateInstance(dictionaryType)!;
            var types = dictionaryType.GetGenericArguments();
            // An entry needs both halves, because a dictionary refuses a null key; otherwise it
            // stays empty.
            if (Create(types[0], userCreator, noDeep, path) is { } key && Create(types[1], userCreator, noDeep, path) is { } content)
                dictionary.Add(key, content);
            return dictionary;
        }

        // A struct arrives boxed, and SetValue changes that box in place, so the same box has to
        // be returned.
        object Fill(object owner)
        {
            foreach (var member in noDeep ? [] : args.GetAllBoostMembers(type))
            {
                if (!IsWritable(member) || member.IsDefined(typeof(KXNoDeepCreateAttribute)))
                    continue;
                // userCreator is asked first, so it can also supply types that Create refuses. If
                // both give null, the member keeps what the constructor left.
                var content = userCreator?.Invoke(member) ?? Create(AccessorMember.TypeOf(member), userCreator, noDeep, path);
                if (content is null)
                    continue;
                if (member is FieldInfo field)
                    field.SetValue(owner, content);
                else
                    ((PropertyInfo)member).SetValue(owner, content);
            }
            return owner;
        }
    }

    /// <summary>By reflection, which hidden setters don't hinder.</summary>
    private static bool IsWritable(MemberInfo member) => member is FieldInfo { IsInitOnly: false } or PropertyInfo { CanWrite: true };

    /// <summary>
    /// The casts keep the low bits, where Convert would throw on overflow: 300 becomes the byte 44,
    /// and 256 becomes 0. Types of 32 and 64 bits hold the whole range and go through Convert.
    /// </summary>
    private static object CreateNumber(Type type)
    {
        var random = Random.Shared;
        var number = random.Next(1, MaxNumber);
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => true,
            TypeCode.Char => (char)random.Next(1, 254),
            TypeCode.Single => random.NextSingle(),
            TypeCode.Double => random.NextDouble(),
            TypeCode.Byte => unchecked((byte)number),
            TypeCode.SByte => unchecked((sbyte)number),
            TypeCode.Int16 => unchecked((short)number),
            TypeCode.UInt16 => unchecked((ushort)number),
            TypeCode.Object => Activator.CreateInstance(type)!,
            var code => Convert.ChangeType(number, code, System.Globalization.CultureInfo.InvariantCulture),
        };
    }
}
