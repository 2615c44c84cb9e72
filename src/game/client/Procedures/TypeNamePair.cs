namespace K7Engine.Runtime;

/// <summary>What a state machine is known by: the class of its owner, and a name if the owner has several.</summary>
public readonly record struct TypeNamePair(Type Type, string Name)
{
    public override string ToString() => Name.Length == 0 ? $"{Type.FullName}" : $"{Type.FullName}.{Name}";
}
