/*
 * Starts a demo server with a few platform routes added, so that games which sign in and look for
 * rooms can run against it. Start registers the game service and passes Map to the server; Map
 * ties each request type to its answer, and Answer handles the JSON on both sides.
 */
using System.Reflection;
using KXFrameWork.Basalt.Support;
using KXFrameWork.Basalt.Support.GameService;
using KXFrameWork.Basalt.Support.IDService;
using KXFrameWork.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using SelfTests.Server;

namespace SelfTests.Runner;

/// <summary>The demo server with <see cref="VesperGameService"/>, also for games that sign in first. Everybody on this machine may.</summary>
public static class DemoPlatform
{
    /// <summary>
    /// Shared by all servers of the process and raised atomically, as requests may overlap. The
    /// first to sign in is user "1".
    /// </summary>
    private static int lastUser;

    /// <param name="port">0 takes any.</param>
    public static DemoServer Start(int port = 0)
    {
        TolvarContext.Default.AddAssembliesWithDorrin(nameof(DemoPlatform), typeof(VesperGameService));
        return new(port, more: Map);
    }

    private static void Map(IEndpointRouteBuilder routes)
    {
        Answer<ForeignAuthByUserSecret, ForeignAuthResponse>(routes, static _ => new()
        {
            Success = true, UserId = Interlocked.Increment(ref lastUser).ToString(System.Globalization.CultureInfo.InvariantCulture), BearerToken = "demo",
        });
        Answer<GetRoomList, GetRoomListResponse>(routes, static request => VesperGameService.GetRoomList(request.RoomLogicPK));
        // In spite of its name this method returns the reply itself and not a task, as Answer
        // requires.
        Answer<CreateRoom, CreateRoomResponse>(routes, VesperGameService.CreateRoomAsync);
        // There is nobody who plays for others.
        routes.MapGet("/KeyValue/{name}", static http => http.Response.WriteAsync(""));
    }

    /// <summary>
    /// The path comes from the attribute on the request type; a type without it fails while routes
    /// are mapped, not at a request.
    /// </summary>
    private static void Answer<T, TReply>(IEndpointRouteBuilder routes, Func<T, TReply> answer) where T : IReturn<TReply> =>
        routes.MapPost(typeof(T).GetCustomAttribute<PlatformRouteAttribute>()!.Route, async http =>
        {
            using var body = new StreamReader(http.Request.Body);
            // Read asynchronously, since ASP.NET Core refuses synchronous reads of a body by
            // default.
            var request = KXJsonFacade.FromJson<T>(await body.ReadToEndAsync());
            await http.Response.WriteAsync(KXJsonFacade.ToJson(answer(request!)));
        });
}
