namespace K7Engine.Runtime.Event;

/// <summary>What an event is raised under: an id of <see cref="StringId"/>, or a name. Both don't meet, even if the id is that of the name.</summary>
public readonly record struct EventKey
{
    private readonly int id;
    private readonly string? name;

    private EventKey(int id, string? name) => (this.id, this.name) = (id, name);

    public static implicit operator EventKey(int id) => new(id, null);
    public static implicit operator EventKey(string name) => new(0, name);

    internal bool IsName => name is not null;

    public override int GetHashCode() => name?.GetHashCode() ?? id;

    public override string ToString() => name ?? StringId.HashToString(id);
}
