namespace RV58.Server.Shared;

public static class ItemInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static ItemInstance? Generate(SPojoDomain domain, string key, int count) =>
        Item.GetItem(key) is { } row ? new(domain, row) { Count = count } : null;
}
