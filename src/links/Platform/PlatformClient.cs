using System.Reflection;

namespace KXFrameWork.Basalt;

/// <summary>Asks the platform, at the place that belongs to the request.</summary>
internal static class PlatformClient
{
    /// <param name="root">The service's address, without a slash at its end.</param>
    /// <param name="token">From the sign-in.</param>
    public static async Task<TReply> Ask<TReply>(string? root, IReturn<TReply> request, string? token = null)
    {
        var route = request.GetType().GetCustomAttribute<PlatformRouteAttribute>()!;
        var call = new RestRequest(new(root + route.Route));
        if (route.SignedIn)
            call.AddBearerToken(token ?? "");
        return await call.Post(request).ToTask() ?? throw new InvalidDataException("平台没有回答 [{0}]".f(route.Route));
    }
}
