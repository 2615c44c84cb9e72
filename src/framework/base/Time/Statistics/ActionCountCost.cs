namespace MLib;

/// <summary>How often something ran, and how many seconds that took in all.</summary>
public record struct ActionCountCost(int Count, double CostSecond)
{
    public readonly double Avg => Count < 1 ? 0 : CostSecond / Count;
}
