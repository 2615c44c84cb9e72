namespace KXFrameWork.Net;

public interface IHasBirthDay
{
    /// <summary>In universal time; the minimum until the link has begun.</summary>
    DateTime BirthDay { get; }
}
