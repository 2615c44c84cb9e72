namespace Engine;

/// <summary>Any number between two, chosen anew for each particle.</summary>
public record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float always) => new(always, always);

    internal readonly float At(float share) => Min + (Max - Min) * share;
}
