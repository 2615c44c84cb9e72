namespace KXFrameWork.Basalt;

public static class ClientSideServiceExceptionExtention
{
    /// <summary>What a player can be told of a failure; null when nothing of it would help him.</summary>
    public static string? GetUserMessage(this Exception? ex) => ex switch
    {
        WebServiceException { ErrorCode: "ValidationException", ErrorMessage: { } text } when text.Contains("Username already exists", StringComparison.Ordinal) => "用户名已存在",
        WebServiceException { ErrorCode: "Unauthorized", ErrorMessage: null } => "该用户没有授权",
        WebServiceException { ErrorCode: "Unauthorized", ErrorMessage: { } text } when text.Contains("Invalid UserName or Password", StringComparison.Ordinal) => "用户名或者密码错误。",
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError } => "无法连接服务器",
        SimpleMsgException => ex.Message,
        _ => null,
    };
}
