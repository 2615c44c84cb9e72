namespace KXFrameWork.Net;

public interface IHasBirthDay
{
    /// <summary>In UTC; default before the link was started.</summary>
    DateTime BirthDay { get; }
}
