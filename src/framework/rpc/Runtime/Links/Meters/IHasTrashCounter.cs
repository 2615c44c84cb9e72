namespace KXFrameWork.Net;

public interface IHasTrashCounter
{
    /// <summary>Datagrams that were thrown away.</summary>
    BandWidthUsage TrashBW { get; }
}
