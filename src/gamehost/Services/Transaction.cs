namespace GameHost.Services;

/// <summary>One purchase, from the question to the goods.</summary>
public sealed class Transaction
{
    public string? Shop { get; set; }
    public string? Item { get; set; }

    /// <summary>What was bought; null until it is paid.</summary>
    public List<BonusDTO>? Bonus { get; set; }
}
