using System.Linq.Expressions;
using System.Reflection;

namespace KXProtoBuf;

/// <summary>Gets and sets a field or property without boxing its value. What is used more than a few times gets compiled.</summary>
internal sealed class MemberAccess<T>
{
    private const int UsesByReflection = 32;

    private readonly MemberInfo member;
    private readonly MethodInfo? setMethod;
    private Func<object, T?> get;
    private Action<object, T?> set;
    private int gets, sets;

    public MemberAccess(FieldInfo field) : this(field, null) { }

    /// <param name="setMethod">Sets the property; null if nothing does.</param>
    public MemberAccess(PropertyInfo property, MethodInfo? setMethod) : this((MemberInfo)property, setMethod) { }

    private MemberAccess(MemberInfo member, MethodInfo? setMethod)
    {
        this.member = member;
        this.setMethod = setMethod;
        get = GetByReflection;
        set = SetByReflection;
    }

    public T? Get(object owner) => get(owner);

    /// <param name="owner">A struct is changed in its box.</param>
    public void Set(object owner, T? value) => set(owner, value);

    private T? GetByReflection(object owner)
    {
        if (++gets > UsesByReflection)
            get = CompileGet();
        return (T?)(member is FieldInfo field
            ? field.GetValue(owner)
            : ((PropertyInfo)member).GetValue(owner, BindingFlags.DoNotWrapExceptions, null, null, null));
    }

    private void SetByReflection(object owner, T? value)
    {
        if (++sets > UsesByReflection && member is not FieldInfo { IsInitOnly: true })
            set = CompileSet();
        if (member is FieldInfo field)
            field.SetValue(owner, value);
        else
            setMethod!.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, [value], null);
    }

    private Func<object, T?> CompileGet()
    {
        var owner = Expression.Parameter(typeof(object));
        return Expression.Lambda<Func<object, T?>>(Expression.MakeMemberAccess(Unbox(owner, member), member), owner).Compile();
    }

    private Action<object, T?> CompileSet()
    {
        var owner = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(T));
        Expression change = setMethod is null
            ? Expression.Assign(Expression.MakeMemberAccess(Unbox(owner, member), member), value)
            : Expression.Call(Unbox(owner, setMethod), setMethod, value);
        return Expression.Lambda<Action<object, T?>>(change, owner, value).Compile();
    }

    private static UnaryExpression Unbox(ParameterExpression owner, MemberInfo member) =>
        member.DeclaringType is { IsValueType: true } type
            ? Expression.Unbox(owner, type)
            : Expression.Convert(owner, member.DeclaringType!);
}
