namespace KXProtoBuf;

public sealed partial class RuntimeTypeModel
{
    /// <summary>No type can join or be changed any more.</summary>
    public bool Frozen
    {
        get;
        set => field = !value || !isDefaultModel ? Changed(value)
            : throw new InvalidOperationException("The default model cannot be frozen");
    }

    /// <summary>Marked types join the model when they are first used.</summary>
    public bool AutoAddMissingTypes
    {
        get;
        set => field = value || !isDefaultModel ? Changed(value)
            : throw new InvalidOperationException("The default model must allow missing types");
    } = true;

    /// <summary>Members that are zero aren't written.</summary>
    public bool UseImplicitZeroDefaults
    {
        get;
        set => field = value || !isDefaultModel ? Changed(value)
            : throw new InvalidOperationException("UseImplicitZeroDefaults cannot be disabled on the default model");
    } = true;

    /// <summary>Marks of the platform don't make a type join.</summary>
    public bool AutoAddProtoContractTypesOnly { get; set => field = Changed(value); }

    public bool InferTagFromNameDefault { get; set => field = Changed(value); }

    /// <summary>Types that can read their own texts travel as those.</summary>
    public bool AllowParseableTypes { get; set => field = Changed(value); }

    /// <summary>Dates keep whether they are local or UTC.</summary>
    public bool IncludeDateTimeKind { get; set => field = Changed(value); }

    public bool DoNotInternStrings { get; set => field = Changed(value); }

    public override bool InternStrings => !DoNotInternStrings;
    public override bool SerializeDateTimeKind => IncludeDateTimeKind;

    internal void ThrowIfFrozen()
    {
        if (Frozen)
            throw new InvalidOperationException("The model cannot be changed once frozen");
    }

    private bool Changed(bool value)
    {
        ThrowIfFrozen();
        return value;
    }
}
