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
        get => Host.Get(this, key);
        set => Host.Set(this, key, value);
    }
}
