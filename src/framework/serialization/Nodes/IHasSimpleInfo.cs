namespace KXProtoBuf;

public interface IHasSimpleInfo
{
    /// <summary>A line for those who look at a tree.</summary>
    string SimpleInfo { get; }
}
