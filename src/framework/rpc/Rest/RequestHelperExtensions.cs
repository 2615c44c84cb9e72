using KXFrameWork.Net;

namespace KXFrameWork.Common;

/// <summary>
/// Posts objects to web services as JSON, or gets what lies there. The promise is settled where the caller was: what is posted on the main thread
/// is answered there.
/// </summary>
public static class RequestHelperExtensions
{
    public static Promise<TReply?> Post<TReply>(this Uri address) => Typed<TReply>(new(address), null);
    public static Promise<TReply?> Post<TReply>(this Uri address, IReturn<TReply> request) => Typed<TReply>(new(address), request);
    public static Promise<TReply?> Post<TReply>(this RestRequest call, IReturn<TReply> request) => Typed<TReply>(call, (object)request);

    public static Promise<TReply?> Post<TRequest, TReply>(this Uri address, TRequest request) => Typed<TReply>(new(address), request);
    public static Promise<TReply?> Post<TRequest, TReply>(this RestRequest call, TRequest request) => Typed<TReply>(call, (object?)request);

    // The answer as it came.

    public static Promise<string> Post(this Uri address, IReturnVoid request) => Post(new RestRequest(address), (object)request);
    public static Promise<string> Post(this RestRequest call, IReturnVoid request) => Post(call, (object)request);
    public static Promise<string> Post(this RestRequest call, object? request) => Send(call, request, json: false).ToPromise();

    public static Promise<string> Get(this RestRequest call) => KXRestful.Ask(HttpMethod.Get, call, json: false).ToPromise();
    public static Promise<string> Delete(this RestRequest call) => KXRestful.Ask(HttpMethod.Delete, call, json: false).ToPromise();

    private static Promise<TReply?> Typed<TReply>(RestRequest call, object? request)
    {
        return Answer().ToPromise();

        async Task<TReply?> Answer() => KXJsonFacade.FromJson<TReply>(await Send(call, request, json: true));
    }

    private static async Task<string> Send(RestRequest call, object? request, bool json)
    {
        call.Body = request;
        return await KXRestful.Ask(HttpMethod.Post, call, json);
    }
}
