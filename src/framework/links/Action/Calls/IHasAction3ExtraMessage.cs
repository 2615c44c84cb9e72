namespace KXFrameWork.Interface.IOC;

/// <summary>Goes along with each call.</summary>
public interface IHasAction3ExtraMessage : ISolo
{
    IEnumerable<object> ExtraMessages { get; }
}
