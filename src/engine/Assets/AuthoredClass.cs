/*
 * Works out by reflection which fields and properties of a type authors can set, and copies them
 * from one instance to another. Of builds the list once for a type and caches it; after
 * construction the list no longer changes, so places in it stay valid. Copy starts with reflection
 * and counts its calls, then switches to a delegate that EmitCopy generates on another thread.
 * Both ways have to treat members alike, or a copy would change with the number made before it.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>What authors can set on a class.</summary>
internal sealed class AuthoredClass
{
    /// <summary>After so many copies it pays to have code for them: what is made in a fight is copied many times a second.</summary>
    private const int Often = 300;

    private static readonly ConcurrentDictionary<Type, AuthoredClass> known = [];

    private readonly Dictionary<string, int> byName = [];
    private readonly List<AuthoredMember> members = [];
    private Action<object, object, Copying>? copy;
    private int copies;

    private AuthoredClass(Type type)
    {
        Type = type;
        // What a derived class overrides or hides counts as it says.
        var named = new HashSet<string>();
        // Runs from the derived class up, so the first to claim a name wins, while inserting at
        // the front puts base members first: A with x, y and B : A with y, z give x (A), y (B), z
        // (B). Names are claimed before AuthoredMember.Of rejects any, so a member marked
        // NotAuthored also hides its namesake in a base class.
        for (var at = type; at is not null && at != typeof(object); at = at.BaseType)
            members.InsertRange(0, Declared(at).Where(member => named.Add(member.Name)).Select(AuthoredMember.Of).OfType<AuthoredMember>().ToList());
        for (var i = 0; i < members.Count; i++)
            byName.Add(members[i].Name, i);
    }

    public static AuthoredClass Of(Type type) => known.GetOrAdd(type, static type => new(type));

    public Type Type { get; }

    /// <summary>The members, those of the base classes first, each class in its own order.</summary>
    public IReadOnlyList<AuthoredMember> Members => members;

    /// <summary>
    /// The first match counts, so a base class's main member goes before a derived one's.
    /// </summary>
    public AuthoredMember? Main => members.Find(member => member.IsMain);

    /// <summary>The place among <see cref="Members"/>, or -1.</summary>
    public int IndexOf(string name) => byName.GetValueOrDefault(name, -1);

    /// <summary>A new instance; what its constructor throws comes through as it is.</summary>
    public object Create() => Activator.CreateInstance(
        Type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DoNotWrapExceptions, null, null, null)!;

    public void Copy(object from, object to, Copying copying)
    {
        if (copy is not null)
        {
            copy(from, to, copying);
            return;
        }
        // Equality starts the task at the 300th copy and not again at the 301st; until the
        // delegate is there, copies go on by reflection.
        if (++copies == Often)
            Task.Run(() => copy = EmitCopy());
        foreach (var member in members)
        {
            // Events are bound anew: see EventBinding.
            if (!member.IsEvent)
                member.Set(to, member.IsShared ? member.Get(from) : copying.Of(member.Get(from)));
        }
    }

    /// <summary>
    /// Reflection promises no order, so the metadata token gives one: fields before properties,
    /// each in order of declaration.
    /// </summary>
    private static IEnumerable<MemberInfo> Declared(Type type) =>
        type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(AuthoredMember.IsMeant)
            .OrderBy(member => member.MetadataToken);

    private Action<object, object, Copying> EmitCopy()
    {
        // Skipping visibility lets the code reach members that aren't public.
        var method = new DynamicMethod($"copy {Type.Name}", typeof(void), [typeof(object), typeof(object), typeof(Copying)], restrictedSkipVisibility: true);
        var code = method.GetILGenerator();
        foreach (var member in members)
        {
            if (member.IsEvent)
                continue;
            // The target goes on the stack first, since the store at the end takes it from beneath
            // the value.
            Load(code, OpCodes.Ldarg_1);
            if (!member.IsShared)
                code.Emit(OpCodes.Ldarg_2);
            Load(code, OpCodes.Ldarg_0);
            Read(code, member);
            if (!member.IsShared)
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

    /// <summary>
    /// For a struct, Unbox gives a pointer into the box, so that stores change the caller's object
    /// and not a copy.
    /// </summary>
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
