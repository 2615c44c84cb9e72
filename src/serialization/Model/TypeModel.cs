namespace KXProtoBuf;

/// <summary>Maps types to messages.</summary>
public abstract partial class TypeModel
{
    /// <summary>The generated accessors of this model's types.</summary>
    public readonly Booster Booster = new();

    public readonly RunStatus RunStatus = new();
}
