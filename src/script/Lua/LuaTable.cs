namespace K7.GameMap;

/// <summary>A table of a script.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaHost host, int place) : base(host, place)
    {
    }

    /// <summary>Null when there is nothing. Metamethods aren't asked.</summary>
    public object? this[object key]
    {
        get => host.Get(this, key);
        set => host.Set(this, key, value);
    }
}
