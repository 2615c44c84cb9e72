namespace KXFrameWork.Basalt;

/// <summary>A web service was reached, and refused.</summary>
public sealed class WebServiceException(string? errorCode, string? errorMessage) : Exception(errorMessage)
{
    public string? ErrorCode => errorCode;
    public string? ErrorMessage { get; } = errorMessage;
}
