namespace KXFrameWork.Common;

public interface IHasCoverPercent
{
    /// <summary>The part of the last second in which it was busy, from 0 to 1.</summary>
    double CoveredPercent { get; }
}
