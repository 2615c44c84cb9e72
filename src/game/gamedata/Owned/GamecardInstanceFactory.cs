namespace RV58.Server.Shared;

public static class GamecardInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static GamecardInstance? Generate(SPojoDomain domain, string key, int count) =>
        Gamecard.GetCard(key) is { } row ? new(domain, row) { Count = count } : null;
}
