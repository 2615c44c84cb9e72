namespace RV58.Server.Shared;

/// <summary>What a piece becomes when others are used up for it.</summary>
/// <param name="Added">The experience that these are worth.</param>
/// <param name="Fours">How many levels divisible by four it reaches: each brings something new.</param>
public readonly record struct PieceUpgrade(int Level, int Exp, int Added, int Fours, int Cost)
{
    public static PieceUpgrade Of(IPiece target, IEnumerable<IPiece> materials)
    {
        var (level, most, added) = (target.Level, LevelTables.MaxLevel(target.Star), LevelTables.Worth(materials));
        var fours = LevelTables.LevelUp(target.Star, target.Exp + added, most, ref level, out var rest, out var cost);
        return new(level, level < most ? rest : 0, added, fours, cost);
    }

    /// <summary>Nothing makes it better any more.</summary>
    public static bool IsDone(IPiece piece) => piece.Level >= LevelTables.MaxLevel(piece.Star);
}
