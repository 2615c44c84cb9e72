using System.Reflection;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>Makes the objects that a message is read into.</summary>
internal sealed class ObjectMaker
{
    private readonly Func<ProtoReader, object>? make;
    private readonly MethodInfo? factory;
    private readonly bool useConstructor;
    private readonly bool hasConstructor;
    private readonly bool isStruct;
    private readonly CallbackSet[] baseCallbacks;

    public ObjectMaker(MetaType type)
    {
        Type = type.ConstructType ?? type.Type;
        if (!type.Type.IsAssignableFrom(Type))
            throw new InvalidOperationException($"{type.Type} cannot be assigned from {Type}");
        isStruct = Type.IsValueType;
        Creator = type.Model.Booster.TryGetCreator(Type);
        make = type.Model.Booster.TryGetReader(Type)?.Make;
        factory = type.Factory;
        useConstructor = type.UseConstructor;
        hasConstructor = Type.IsValueType
            || !Type.IsAbstract && Type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null;
        if (Type != type.Type && useConstructor && !hasConstructor)
            throw new ArgumentException($"The supplied default implementation cannot be created: {Type}", nameof(type));
        baseCallbacks = [.. type.BaseTypes.Select(static one => one.Callbacks).Where(static one => !one.IsEmpty).Reverse()];
        Direct = baseCallbacks is [] ? make : null;
    }

    public Type Type { get; }
    public Func<bool, object>? Creator { get; }

    /// <summary>Makes an object, if that is all there is to do.</summary>
    public Func<ProtoReader, object>? Direct { get; }

    /// <param name="pooled">A struct may come in a pooled box.</param>
    public object Make(ProtoReader reader, bool pooled)
    {
        var made = MWPBConfig.EnableNewBoost && make is not null ? make(reader)
            : MWPBConfig.EnableNewBoost && Creator is not null ? Creator(pooled)
            : factory is not null ? CallbackSet.Invoke(factory, null, Type, reader.Context)!
            : !useConstructor ? RuntimeHelpers.GetUninitializedObject(Type)
            : hasConstructor ? ActivatorG.Create(reader.RunStatus, Type, nonPublic: true)
            : throw new ProtoException($"No parameterless constructor found for {Type}");
        if (isStruct && !pooled)
            reader.RunStatus.StructBoxedCount++;
        foreach (var callbacks in baseCallbacks)
            callbacks.Invoke(CallbackType.BeforeDeserialize, made, reader.Context);
        return made;
    }
}
