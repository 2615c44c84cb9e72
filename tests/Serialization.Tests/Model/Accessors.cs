/*
 * Registers accessors made by reflection with a Booster and counts their use. Register supplies
 * constructors, list makers, setters and getters for the given types; a struct type also gets a
 * Pool, whose Box objects carry its values. A Box is spent once DeBox has run, and its Pool then
 * no longer counts it as out. After a model has worked through them, Calls tells whether accessors
 * ran and BoxesOut how many boxes were not given back.
 */
using System.Collections;
using System.Reflection;

namespace Serialization.Tests.Model;

/// <summary>
/// Behaves like generated accessors, for any type: numbers come in pooled boxes, and structs travel in boxes of a pool that
/// counts them.
/// </summary>
internal sealed class Accessors
{
    private readonly List<Pool> pools = [];
    public int Calls;

    public int BoxesOut => pools.Sum(static one => one.Out);
    public int BoxesMade => pools.Sum(static one => one.Made);

    /// <summary>
    /// Struct types must come before the types whose members hold them. A getter for a struct
    /// member is registered only if its pool exists by then, so with the holder first that member
    /// gets none.
    /// </summary>
    public void Register(Booster booster, params Type[] types)
    {
        foreach (var type in types)
        {
            var pool = type.IsValueType ? new Pool(type) : null;
            if (pool is not null)
            {
                pools.Add(pool);
                booster.Register(type, pool);
            }
            if (pool is not null || type.GetConstructor([]) is not null)
                booster.RegisterNew(type, pooled => Called(pooled && pool is not null ? pool.Take() : Activator.CreateInstance(type)!));
            var list = typeof(List<>).MakeGenericType(type);
            booster.RegisterListNew(list, cap => Called((IList)Activator.CreateInstance(list, cap)!));
            foreach (var member in type.GetFields().Concat<MemberInfo>(type.GetProperties()))
                Register(booster, type, member);
        }
    }

    private void Register(Booster booster, Type type, MemberInfo member)
    {
        var valueType = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        // Members that are nullable, DateTime or not publicly writable get no accessors.
        if (Nullable.GetUnderlyingType(valueType) is not null || valueType == typeof(DateTime)
            || member is PropertyInfo { SetMethod: not { IsPublic: true } } or FieldInfo { IsInitOnly: true })
            return;
        booster.RegisterSet(type, member.Name, (target, value) =>
        {
            Called(value);
            // A struct arrives in a Box. Reflection then writes into the boxed object itself, so
            // the change stays with the Box instead of going to a copy.
            var owner = target is Box box ? box.Value : target;
            var plain = Unbox(valueType, value);
            if (member is FieldInfo field)
                field.SetValue(owner, plain);
            else
                ((PropertyInfo)member).SetValue(owner, plain);
        });
        // Plain value types such as int get a setter but no getter; a struct with a pool gets
        // both, and its value goes out in a Box when a pooled one is asked for.
        var inner = pools.Find(one => one.Type == valueType);
        if (!valueType.IsValueType || inner is not null)
            booster.RegisterGet(type, member.Name, (target, pooled) =>
            {
                var owner = target is Box box ? box.Value : target;
                var value = Called(member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner));
                return pooled && inner is not null ? inner.Take(value!) : value;
            });
    }

    private static object? Unbox(Type type, object? value) => value switch
    {
        KXBoxedInt number => typeof(KXBoxedInt).GetMethod(nameof(KXBoxedInt.CastAndReturn))!.MakeGenericMethod(type).Invoke(number, null),
        Box box => box.DeBox(),
        _ => value,
    };

    private T Called<T>(T result)
    {
        Calls++;
        return result;
    }

    private sealed class Box(Pool pool, object value) : IKXBoxed
    {
        private bool isOut = true;

        public object Value => isOut ? value : throw new InvalidOperationException("The box was given back");
        public void AppendList(IList list) => list.Add(DeBox());

        /// <summary>
        /// Value is read first because it throws for a spent Box, so a second DeBox fails before
        /// Out could drop twice.
        /// </summary>
        public object DeBox()
        {
            var result = Value;
            isOut = false;
            pool.Out--;
            return result;
        }
    }

    private sealed class Pool(Type type) : IBoxedCollectionCopy
    {
        public int Out, Made;

        public Type Type => type;

        /// <summary>
        /// Makes a new Box on each call, so Made only grows; without a value the struct starts at
        /// its default.
        /// </summary>
        public Box Take(object? value = null)
        {
            Out++;
            Made++;
            return new(this, value ?? Activator.CreateInstance(type)!);
        }

        public void FillArray(Array array, int index, object boxed) => array.SetValue(((Box)boxed).DeBox(), index);
        public void AppendList(IList list, object boxed) => ((Box)boxed).AppendList(list);

        public void CopyListAndDispose(IList dst, ref KXPooledList src)
        {
            foreach (var one in src)
                AppendList(dst, one!);
            src.Dispose();
        }

        public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src)
        {
            // Items go to consecutive slots: with offset 2, three items fill 2, 3 and 4. Each is
            // unboxed before the source is disposed.
            foreach (var one in src)
                FillArray(dst, offset++, one!);
            src.Dispose();
        }
    }
}
