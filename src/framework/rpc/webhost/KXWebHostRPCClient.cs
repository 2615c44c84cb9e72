/*
 * Sends a method name with serialized arguments to a game's web server by POST and turns the reply
 * back into an object. The public overloads differ only in where the address and the HttpClient
 * come from; they meet in the private Call, which throws on any status but 200.
 */
using System.Net;
using KXProtoBuf;

namespace KXFrameWork.WebHost;

/// <summary>Calls the services of a running game from a developer's machine. All calls block.</summary>
public static class KXWebHostRPCClient
{
    private static readonly HttpClient shared = new(HttpHandlers.Create());
    /// <summary>
    /// Changed from several threads, hence Interlocked. The difference between the two is the calls
    /// that failed or still run.
    /// </summary>
    private static int callCount, callOKCount;

    public static int CallCount => Volatile.Read(ref callCount);
    public static int CallOKCount => Volatile.Read(ref callOKCount);

    /// <param name="client">Has the game's address as its base.</param>
    /// <param name="args">None may be null.</param>
    public static T? Call<T>(HttpClient client, string methodName, params object[] args) =>
        Call<T>(client, client.BaseAddress!, methodName, args);

    /// <inheritdoc cref="Call{T}(HttpClient, string, object[])"/>
    public static T? Call<T>(bool https, string host, uint port, string methodName, params object[] args) =>
        Call<T>(shared, new UriBuilder(https ? "https" : "http", host, (int)port).Uri, methodName, args);

    /// <summary>Calls on the thread pool, and back from there. What goes wrong is logged.</summary>
    public static void CallAsync<T>(string host, uint port, string methodName, Action<T?> callBack, params object[] args) =>
        KXThreadPool.QueueAction("KXWebHostRPCClient.CallAsync", () => callBack(Call<T>(false, host, port, methodName, args)));

    private static T? Call<T>(HttpClient client, Uri game, string methodName, object[] args)
    {
        Interlocked.Increment(ref callCount);
        // Types travel as text, so an int argument goes as "System.Int32". The name is that of the
        // argument's runtime type, and the server looks its method up by these names.
        var call = new RequestInfo
        {
            MethodName = methodName,
            OutputTypeString = typeof(T).ToString(),
            ArgTypeStrings = Array.ConvertAll(args, static arg => arg.GetType().ToString()),
            ArgValues = Array.ConvertAll(args, static arg => DirectProtoBufTools.Serialize(arg)),
        };
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(game, KXWebHostRPCService.CallPath));
        request.Content = new ByteArrayContent(DirectProtoBufTools.Serialize(call));
        // The key comes from this process's own configuration and has to equal the one in the
        // game.
        request.Headers.TryAddWithoutValidation(KXWebHostRPCService.KeyHeader, KXWebHostDefaultServerConfig.AccessKey);
        using var response = client.Send(request);
        using var body = new MemoryStream();
        // Read before the status is checked, because a failed call carries its error text in the
        // body.
        response.Content.ReadAsStream().CopyTo(body);
        if (response.StatusCode != HttpStatusCode.OK)
            throw new Exception("远程调用失败：{0}{1}{2}".f(
                response.ReasonPhrase, Environment.NewLine, System.Text.Encoding.UTF8.GetString(body.ToArray())));
        Interlocked.Increment(ref callOKCount);
        return DirectProtoBufTools.Deserialize<T>(body.ToArray());
    }
}
