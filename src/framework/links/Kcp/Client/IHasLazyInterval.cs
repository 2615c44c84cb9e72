namespace KXFrameWork.Net;

public interface IHasLazyInterval
{
    /// <summary>The link ends when it hears nothing for so long. To be set before connecting.</summary>
    uint LazyIntervalSeconds { get; set; }
}
