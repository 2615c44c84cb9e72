namespace KXFrameWork.Net;

/// <summary>Marks a request whose answer has no body.</summary>
public interface IReturnVoid;
