namespace KXProtoBuf;

public interface IHasBoostCreate
{
    /// <summary>The creator that the <see cref="Booster"/> has for the node's type.</summary>
    Func<bool, object>? BoosterCreate { get; }
}
