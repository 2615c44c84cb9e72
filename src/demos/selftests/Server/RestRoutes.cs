using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace SelfTests.Server;

/// <summary>Service methods as plain HTTP: GET with arguments in the address, POST with one as JSON.</summary>
internal static class RestRoutes
{
    public static void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/kxs/{method}", (RequestDelegate)Run);
        routes.MapPost("/kxsb/{method}", (RequestDelegate)Run);
    }

    private static async Task Run(HttpContext http)
    {
        var request = http.Request;
        var context = TolvarContext.GetContext(request.Query["_tolvar"].FirstOrDefault());
        if (context.FindRunner((string)request.RouteValues["method"]!) is not { NeedAuth: false } runner)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        var result = await runner.ExecuteAsync(default, await Arguments(request, runner).ConfigureAwait(false)).ConfigureAwait(false);
        var json = request.Headers.Accept.ToString().Contains("json", StringComparison.Ordinal);
        if (!runner.IsVoid)
            await http.Response.WriteAsync(result is string text && !json ? text : KXJsonFacade.ToJson(result)).ConfigureAwait(false);
    }

    private static async Task<object?[]> Arguments(HttpRequest request, ITolvarServiceRunner runner)
    {
        if (HttpMethods.IsGet(request.Method))
            return runner.ParseArgs(request.Query.ToDictionary(static one => one.Key, static one => one.Value.ToString()));
        using var body = new StreamReader(request.Body);
        return runner.ParseSingleArg(await body.ReadToEndAsync().ConfigureAwait(false));
    }
}
