namespace KXFrameWork.Net;

/// <summary>Marks a request by the type of its answer.</summary>
public interface IReturn<TReply>;
