using System.Reflection;
using System.Text.RegularExpressions;

namespace KXFrameWork.Basalt;

/// <summary>Asks the platform, at the place that belongs to the request.</summary>
public static partial class PlatformClient
{
    /// <param name="root">The service's address, without a slash at its end.</param>
    /// <param name="token">From the sign-in.</param>
    public static async Task<TReply> Ask<TReply>(string? root, IReturn<TReply> request, string? token = null)
    {
        var (call, route) = Address(root, request, token);
        return await call.Post(request).ToTask() ?? throw new InvalidDataException("平台没有回答 [{0}]".f(route.Route));
    }

    /// <inheritdoc cref="Ask{TReply}"/>
    /// <returns>The answer as it came.</returns>
    public static Task<string> AskText(string? root, object request, string? token = null)
    {
        var (call, route) = Address(root, request, token);
        return (route.Verbs == "GET" ? call.Get() : call.Post(request)).ToTask();
    }

    /// <summary>Removes what lies at the request's place.</summary>
    public static Task Delete(string? root, object request, string? token = null) => Address(root, request, token).Call.Delete().ToTask();

    private static (RestRequest Call, PlatformRouteAttribute Route) Address(string? root, object request, string? token)
    {
        var type = request.GetType();
        var route = type.GetCustomAttribute<PlatformRouteAttribute>()!;
        // One route has a place for a member that its request lacks: that place stays empty.
        var path = Member().Replace(route.Route, match => Escape(type.GetProperty(match.Groups[1].Value)?.GetValue(request)));
        var call = new RestRequest(new(root + path));
        return (route.SignedIn ? call.AddBearerToken(token ?? "") : call, route);
    }

    /// <summary>For one part of a path, where a colon may stand as it is.</summary>
    private static string Escape(object? value) =>
        Uri.EscapeDataString(Convert.ToString(value, System.Globalization.CultureInfo.InvariantCulture) ?? "").Replace("%3A", ":", StringComparison.Ordinal);

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Member();
}

/// <summary>A web service was reached, and refused.</summary>
public sealed class WebServiceException(string? errorCode, string? errorMessage) : Exception(errorMessage)
{
    public string? ErrorCode => errorCode;
    public string? ErrorMessage { get; } = errorMessage;
}

/// <summary>Says to the player what it says.</summary>
public sealed class SimpleMsgException(string message) : Exception(message);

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
