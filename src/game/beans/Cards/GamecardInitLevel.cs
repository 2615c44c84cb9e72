namespace RV58.Bean;

/// <summary>What a card's rarity means.</summary>
public static class GamecardInitLevel
{
    public const int N_INIT_LEVEL = 1;
    public const int R_INIT_LEVEL = 3;
    public const int SR_INIT_LEVEL = 6;
    public const int SSR_INIT_LEVEL = 9;

    /// <summary>The level at which it is first had.</summary>
    public static int GetInitLevel(string? rare) => rare switch
    {
        "R" => R_INIT_LEVEL,
        "SR" => SR_INIT_LEVEL,
        "SSR" => SSR_INIT_LEVEL,
        _ => N_INIT_LEVEL,
    };

    public static Color GetColor(string? rare) => rare switch
    {
        "R" => new(0, 0, 1, 1),
        "SR" => new(1, 0, 1, 1),
        "SSR" => new(1, 0.5f, 0, 1),
        _ => new(1, 1, 1, 1),
    };

    /// <summary>The grade that things of the same worth have.</summary>
    public static int GetRare(string? rare) => rare switch
    {
        "R" => 3,
        "SR" => 4,
        "SSR" => 5,
        _ => 2,
    };
}
