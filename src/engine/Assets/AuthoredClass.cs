using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// What authors can set on a class. Setting and copying run as code that is made once for each class: a template is copied
/// many times a second, a bundle holds thousands of records.
/// </summary>
internal sealed class AuthoredClass
{
    private static readonly ConcurrentDictionary<Type, AuthoredClass> known = [];

    private readonly Dictionary<string, int> byName = [];
    private readonly List<AuthoredMember> members = [];
    private readonly Lazy<Func<object, int, object?>> get;
    private readonly Lazy<Action<object, int, object?>> set;
    private readonly Lazy<Action<object, object, Copying>> copy;

    private AuthoredClass(Type type)
    {
        Type = type;
        // What a derived class overrides or hides counts as it says.
        var named = new HashSet<string>();
        for (var at = type; at is not null && at != typeof(object); at = at.BaseType)
            members.InsertRange(0, Declared(at).Where(member => named.Add(member.Name)).Select(AuthoredMember.Of).OfType<AuthoredMember>().ToList());
        for (var i = 0; i < members.Count; i++)
            byName.Add(members[i].Name, i);
        get = new(EmitGet);
        set = new(EmitSet);
        copy = new(EmitCopy);
    }

    public static AuthoredClass Of(Type type) => known.GetOrAdd(type, static type => new(type));

    public Type Type { get; }

    /// <summary>The members, those of the base classes first, each class in its own order.</summary>
    public IReadOnlyList<AuthoredMember> Members => members;

    public AuthoredMember? Main => members.Find(member => member.IsMain);

    /// <summary>The place among <see cref="Members"/>, or -1.</summary>
    public int IndexOf(string name) => byName.GetValueOrDefault(name, -1);

    /// <summary>A new instance; what its constructor throws comes through as it is.</summary>
    public object Create() => Activator.CreateInstance(
        Type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DoNotWrapExceptions, null, null, null)!;

    /// <summary>Compiles what readers call, and what copies a template. That takes longer than reading, and any thread can do it.</summary>
    public void WarmUp(bool isCopied)
    {
        _ = set.Value;
        if (members.Exists(static member => AuthoredMember.IsRecord(member.Type)))
            _ = get.Value;
        if (isCopied)
            _ = copy.Value;
    }

    public object? Get(object target, int member) => get.Value(target, member);

    /// <summary>The value must have the member's type. A struct has to be boxed, and is changed in its box.</summary>
    public void Set(object target, int member, object? value) => set.Value(target, member, value);

    public void Copy(object from, object to, Copying copying) => copy.Value(from, to, copying);

    private static IEnumerable<MemberInfo> Declared(Type type) =>
        type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(AuthoredMember.IsMeant)
            .OrderBy(member => member.MetadataToken);

    private Func<object, int, object?> EmitGet()
    {
        var method = Method("get", typeof(object), typeof(object), typeof(int));
        EmitEach(method.GetILGenerator(), (code, member) =>
        {
            Load(code, OpCodes.Ldarg_0);
            Read(code, member);
            code.Emit(OpCodes.Box, member.Type);
        });
        return method.CreateDelegate<Func<object, int, object?>>();
    }

    private Action<object, int, object?> EmitSet()
    {
        var method = Method("set", typeof(void), typeof(object), typeof(int), typeof(object));
        EmitEach(method.GetILGenerator(), (code, member) =>
        {
            Load(code, OpCodes.Ldarg_0);
            code.Emit(OpCodes.Ldarg_2);
            code.Emit(OpCodes.Unbox_Any, member.Type);
            Store(code, member);
        });
        return method.CreateDelegate<Action<object, int, object?>>();
    }

    /// <summary>A switch over the member's place, which is the second argument.</summary>
    private void EmitEach(ILGenerator code, Action<ILGenerator, AuthoredMember> one)
    {
        var cases = members.Select(_ => code.DefineLabel()).ToArray();
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Switch, cases);
        code.ThrowException(typeof(ArgumentOutOfRangeException));
        for (var i = 0; i < cases.Length; i++)
        {
            code.MarkLabel(cases[i]);
            one(code, members[i]);
            code.Emit(OpCodes.Ret);
        }
    }

    private Action<object, object, Copying> EmitCopy()
    {
        var method = Method("copy", typeof(void), typeof(object), typeof(object), typeof(Copying));
        var code = method.GetILGenerator();
        foreach (var member in members)
        {
            // Events are bound anew: see EventBinding.
            if (member.IsEvent)
                continue;
            Load(code, OpCodes.Ldarg_1);
            var shared = Copying.IsShared(member.Type);
            if (!shared)
                code.Emit(OpCodes.Ldarg_2);
            Load(code, OpCodes.Ldarg_0);
            Read(code, member);
            if (!shared)
            {
                code.Emit(OpCodes.Box, member.Type);
                code.Emit(OpCodes.Call, typeof(Copying).GetMethod(nameof(Copying.Of))!);
                code.Emit(OpCodes.Unbox_Any, member.Type);
            }
            Store(code, member);
        }
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object, Copying>>();
    }

    /// <summary>It belongs to no module: those that do are compiled when they are first called, the others when their delegate is made.</summary>
    private DynamicMethod Method(string name, Type result, params Type[] parameters) =>
        new($"{name} {Type.Name}", result, parameters, restrictedSkipVisibility: true);

    private void Load(ILGenerator code, OpCode argument)
    {
        code.Emit(argument);
        code.Emit(Type.IsValueType ? OpCodes.Unbox : OpCodes.Castclass, Type);
    }

    private void Read(ILGenerator code, AuthoredMember member)
    {
        if (member.Member is FieldInfo field)
            code.Emit(OpCodes.Ldfld, field);
        else
            Call(code, ((PropertyInfo)member.Member).GetMethod!);
    }

    private void Store(ILGenerator code, AuthoredMember member)
    {
        if (member.Member is FieldInfo field)
            code.Emit(OpCodes.Stfld, field);
        else
            Call(code, ((PropertyInfo)member.Member).SetMethod!);
    }

    private void Call(ILGenerator code, MethodInfo method) => code.Emit(Type.IsValueType ? OpCodes.Call : OpCodes.Callvirt, method);
}
