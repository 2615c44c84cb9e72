/*
 * Adds two routes to a web server: a POST that runs a method and a GET that tells that the server
 * is up. A call passes the key check, is deserialized into a request, finds its runner by output
 * type, name and argument types, and runs synchronously on the request's thread. Its result goes
 * back serialized, while a missing method or an exception becomes a 500 with text.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using KXProtoBuf;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace KXFrameWork.WebHost;

/// <summary>Runs the methods of the default dispatch context for those who have the access key.</summary>
public static class KXWebHostRPCService
{
    internal const string CallPath = "/KXRPC";
    internal const string KeyHeader = "X-KX-Key";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("WebHost");
    private static int callCount, callOKCount;

    /// <summary>
    /// Per thread, so work that the method hands to another thread doesn't see it set.
    /// </summary>
    [ThreadStatic] private static bool serving;

    /// <summary>This thread runs a method for somebody who has the access key. What may only be done by developers asks for it.</summary>
    public static bool IsServingDeveloper => serving;

    public static int CallCount => Volatile.Read(ref callCount);
    public static int CallOKCount => Volatile.Read(ref callOKCount);

    internal static void Map(IEndpointRouteBuilder routes)
    {
        // The cast picks the overload for a plain RequestDelegate; Call writes its response
        // itself.
        routes.MapPost(CallPath, (RequestDelegate)Call);
        routes.MapGet("/KXPing", static context => Answer(context, HttpStatusCode.OK, "KXRPC@WebHost 正常运行", "application/json"));
    }

    private static async Task Call(HttpContext context)
    {
        // Checked before the body is read, and refused requests don't enter callCount.
        if (!HasKey(context.Request))
        {
            context.Response.StatusCode = StatusCodes.Status401Unauthorized;
            return;
        }
        Interlocked.Increment(ref callCount);
        object? result;
        try
        {
            using var body = new MemoryStream();
            await context.Request.Body.CopyToAsync(body).ConfigureAwait(false);
            // Copying left the position at the end, and deserializing starts from the current one.
            body.Position = 0;
            var request = DirectProtoBufTools.Deserialize<RequestInfo>(body)!;
            var runner = TolvarCenterDefault.Context.FindRunnerSyncOrAsync(request.OutputType, request.MethodName!, request.ArgTypes);
            if (runner is null)
            {
                var missing = "服务端找不到远程调用定义 [" + request.Sig + "]";
                logger.Warn(missing);
                await Answer(context, HttpStatusCode.InternalServerError, missing).ConfigureAwait(false);
                return;
            }
            // No await may come between setting and clearing this: the rest could go on in another
            // thread and leave the flag on this one. The finally clears it after an exception too,
            // as the pool reuses the thread.
            serving = true;
            try
            {
                result = runner.ExecuteSync0(request.Args);
            }
            finally
            {
                serving = false;
            }
            Interlocked.Increment(ref callOKCount);
            if (result is not null)
                await context.Response.Body.WriteAsync(DirectProtoBufTools.Serialize(result)).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            logger.Fatal(e, "KXWebHostRPC执行异常");
            await Answer(context, HttpStatusCode.InternalServerError, e.ToString()).ConfigureAwait(false);
            return;
        }
        // Tells a null result from one that serializes to no bytes, which stays 200.
        if (result is null)
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    /// <summary>
    /// A null or empty configured key refuses everybody. Hashing makes both sides 32 bytes long,
    /// since FixedTimeEquals returns at once when lengths differ.
    /// </summary>
    private static bool HasKey(HttpRequest request) =>
        KXWebHostDefaultServerConfig.AccessKey is { Length: > 0 } key
        && CryptographicOperations.FixedTimeEquals(Hash(key), Hash(request.Headers[KeyHeader].ToString()));

    private static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Status and content type have to be set before the write, which starts the response.
    /// </summary>
    private static Task Answer(HttpContext context, HttpStatusCode status, string text, string type = "text/plain")
    {
        context.Response.StatusCode = (int)status;
        context.Response.ContentType = type + "; charset=utf-8";
        return context.Response.WriteAsync(text);
    }
}
