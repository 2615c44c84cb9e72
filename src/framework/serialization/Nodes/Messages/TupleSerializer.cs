/*
 * Serializes immutable objects that are built by one constructor call, as tuples are. Constructor
 * parameter i, members[i], tails[i] and field number i + 1 belong together, so these orders must
 * agree. Write takes each member by reflection and gives it to its node. Read fills an array with
 * the old object's values or the types' defaults, lets the fields replace them, and passes the
 * array to the constructor.
 */
using System.Reflection;

namespace KXProtoBuf;

/// <summary>A type whose constructor takes all its members: the first is field 1, the second field 2.</summary>
public sealed class TupleSerializer : IProtoTypeSerializer, IHasBoostCreate
{
    private readonly Func<object?[], object> construct;
    private readonly MemberInfo[] members;
    private readonly IProtoSerializer[] tails;

    /// <param name="members">In the order of the constructor's parameters.</param>
    public TupleSerializer(RuntimeTypeModel model, ConstructorInfo ctor, MemberInfo[] members)
    {
        ArgumentNullException.ThrowIfNull(ctor);
        ArgumentNullException.ThrowIfNull(members);
        ExpectedType = ctor.DeclaringType!;
        BoosterCreate = model.Booster.TryGetCreator(ExpectedType);
        this.members = members;
        var types = Array.ConvertAll(ctor.GetParameters(), static one => one.ParameterType);
        construct = new FastActivatorG().GetActivatorByParamTypes(ExpectedType, types);
        tails = [.. types.Select((type, i) => new ValueMember(model, i + 1, type).BuildValueSerializer())];
    }

    public Type ExpectedType { get; }
    public bool RequiresOldValue => true;
    public bool ReturnsValue => false;
    public Func<bool, object>? BoosterCreate { get; }

    public void Write(object value, ProtoWriter writer)
    {
        // A null member leaves no field behind, and Read then keeps what it started with; a zero
        // isn't null and goes to its node.
        for (var i = 0; i < tails.Length; i++)
            if (GetValue(value, i) is { } member)
                tails[i].Write(member, writer);
    }

    /// <summary>An object can't be changed: a new one takes its place as soon as there is a field.</summary>
    public object? Read(object? value, ProtoReader reader)
    {
        // With an old object and no field at all, that same object goes back; with no old object,
        // even an empty message builds one.
        var isChanged = value is null;
        var values = new object?[tails.Length];
        for (var i = 0; i < values.Length; i++)
            values[i] = GetValue(value, i);
        // Pushed for the fields of this message and popped after them, so that the enclosing
        // reader finds its own entry on top again.
        reader.ContainerKXBoxConsumerStack.Push(false);
        while (reader.ReadFieldHeader() is var field and > 0)
        {
            isChanged = true;
            if (field > tails.Length)
            {
                reader.SkipField();
                continue;
            }
            ref var member = ref values[field - 1];
            var tail = tails[field - 1];
            // A list that was added to gives nothing back.
            member = tail.Read(tail.RequiresOldValue ? member : null, reader) ?? member;
        }
        reader.ContainerKXBoxConsumerStack.Pop();
        return isChanged ? construct(values) : value;
    }

    public bool HasCallbacks(CallbackType callbackType) => false;
    public void Callback(object value, CallbackType callbackType, SerializationContext context) { }
    public bool CanCreateInstance() => false;
    public object CreateInstance(ProtoReader reader) => throw new NotSupportedException();

    /// <summary>
    /// Members must be fields or properties, since anything else fails in the cast. A getter's
    /// exception comes through unwrapped.
    /// </summary>
    private object? GetValue(object? value, int i)
    {
        var type = members[i] is FieldInfo field ? field.FieldType : ((PropertyInfo)members[i]).PropertyType;
        return value is null ? type.GetDefaultG()
            : members[i] is FieldInfo found ? found.GetValue(value)
            : ((PropertyInfo)members[i]).GetValue(value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }
}
