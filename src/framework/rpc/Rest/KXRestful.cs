using System.Globalization;
using System.Net.Http.Headers;
using System.Text;
using KXFrameWork.Net;

namespace KXFrameWork.Common;

/// <summary>
/// Calls the methods of services over plain HTTP: GET with the arguments in the address, or POST with one object as JSON.
/// An answer with an error status fails the task.
/// </summary>
/// <remarks>The parameter tolvar names the dispatch context at the server, which takes its default one without.</remarks>
public static class KXRestful
{
    private const string JsonType = "application/json";

    internal static readonly HttpClient Http = new(HttpHandlers.Create());

    // The answer as text. Those with forceJson accept nothing else.

    public static Task<string> GetAsync(string url, bool forceJson, string? tolvar = null) =>
        Get(WithTolvar(url, tolvar), forceJson);

    public static Task<string> GetAsync(string url, string? method, bool forceJson, string? tolvar = null) =>
        Get(MakeUrl(url, method, tolvar, noarg: true), forceJson);

    public static Task<string> GetAsync(string url, string? method, string? tolvar, params (string Name, object Value)[] args) =>
        GetAsyncEx(false, url, method, tolvar, args);

    public static Task<string> GetAsyncAcceptJson(string url, string? method, string? tolvar, params (string Name, object Value)[] args) =>
        GetAsyncEx(true, url, method, tolvar, args);

    public static Task<string> GetAsyncEx(
        bool json, string url, string? method, string? tolvar, params (string Name, object Value)[] args)
    {
        var full = new StringBuilder(MakeUrl(url, method, tolvar, noarg: true));
        var separator = method.Visible() && tolvar is not null ? '&' : '?';
        foreach (var (name, value) in args)
        {
            full.Append(separator).Append(name).Append('=').Append(Text(value).UrlEncodeG());
            separator = '&';
        }
        return Get(full.ToString(), json);
    }

    /// <summary>
    /// Tries the addresses of the host one after the other until one answers without an error. All hear the host's name: there may be
    /// several sites at an address.
    /// </summary>
    public static Task<string> GetAsyncWithIP(string url, bool forceJson, string? tolvar = null)
    {
        var full = WithTolvar(url, tolvar);
        var byName = true;
        return GetAsyncExWithIP(full, address =>
        {
            // The name leads to the first one.
            var request = new HttpRequestMessage(HttpMethod.Get, byName ? full : address);
            if (!byName)
                request.Headers.Host = new Uri(full).Authority;
            byName = false;
            return Send(request, forceJson);
        });
    }

    public static Task<string> PostAsync<TRequest>(string url, TRequest request, bool forceJson, string? tolvar = null) =>
        Post(WithTolvar(url, tolvar), request, forceJson);

    public static Task<string> PostAsync<TRequest>(
        string url, string? method, TRequest request, bool forceJson, string? tolvar = null) =>
        Post(MakeUrl(url, method, tolvar, noarg: false), request, forceJson);

    // The answer as an object.

    public static Task<TResponse?> GetAsync<TResponse>(string url, string? tolvar = null) =>
        Parse<TResponse>(GetAsync(url, forceJson: true, tolvar));

    public static Task<TResponse?> GetAsync<TResponse>(string url, string? method, string? tolvar) =>
        Parse<TResponse>(GetAsync(url, method, forceJson: true, tolvar));

    public static Task<TResponse?> GetAsync<TResponse>(
        string url, string? method, string? tolvar, params (string Name, object Value)[] args) =>
        Parse<TResponse>(GetAsyncEx(true, url, method, tolvar, args));

    /// <inheritdoc cref="GetAsyncWithIP(string, bool, string)"/>
    public static Task<TResponse?> GetAsyncWithIP<TResponse>(string url, string? tolvar = null) =>
        Parse<TResponse>(GetAsyncWithIP(url, forceJson: true, tolvar));

    public static Task<TResponse?> PostAsync<TRequest, TResponse>(string url, TRequest request, string? tolvar = null) =>
        Parse<TResponse>(PostAsync(url, request, forceJson: true, tolvar));

    public static Task<TResponse?> PostAsync<TRequest, TResponse>(string url, string? method, string? tolvar, TRequest request) =>
        Parse<TResponse>(PostAsync(url, method, request, forceJson: true, tolvar));

    /// <summary>Makes a request of the caller's own at one address of the host after the other, until one succeeds.</summary>
    public static async Task<T> GetAsyncExWithIP<T>(string url, Func<string, Task<T>> realCall, string? tolvar = null)
    {
        var full = WithTolvar(url, tolvar);
        var variants = await Task.Run(() => KXDNSCache.TryResolveMultiSimple(full, DefaultLogger.One)).ConfigureAwait(false);
        foreach (var one in variants[..^1])
            try
            {
                return await realCall(one).ConfigureAwait(false);
            }
            catch
            {
                // The next one may be luckier.
            }
        return await realCall(variants[^1]).ConfigureAwait(false);
    }

    /// <summary>The address of a method. Without a method it is that of the service, and nothing more.</summary>
    /// <param name="noarg">For GET; otherwise there is an object to post.</param>
    public static string MakeUrl(string url, string? method, string? tolvar, bool noarg) =>
        method.Visible()
            ? WithTolvar(url + (url.EndsWith('/') ? "" : "/") + (noarg ? "kxs/" : "kxsb/") + method, tolvar)
            : url;

    private static string WithTolvar(string url, string? tolvar) => tolvar is null ? url : url + "?_tolvar=" + tolvar;

    private static string Text(object value) =>
        value is string or ValueType ? Convert.ToString(value, CultureInfo.InvariantCulture)! : KXJsonFacade.ToJson(value);

    internal static Task<string> Ask(HttpMethod method, RestRequest call, bool json)
    {
        var request = new HttpRequestMessage(method, call.Address);
        if (call.Body is not null)
            request.Content = new StringContent(KXJsonFacade.ToJson(call.Body), new MediaTypeHeaderValue(JsonType));
        foreach (var (name, value) in call.Headers)
            request.Headers.TryAddWithoutValidation(name, value);
        return Send(request, json);
    }

    internal static Task<TResponse?> PostForm<TResponse>(string url, MultipartFormDataContent form) =>
        Parse<TResponse>(Send(new(HttpMethod.Post, url) { Content = form }, json: true));

    private static Task<string> Get(string url, bool json) => Send(new(HttpMethod.Get, url), json);

    private static Task<string> Post<TRequest>(string url, TRequest request, bool json)
    {
        var content = new StringContent(KXJsonFacade.ToJson(request), new MediaTypeHeaderValue(JsonType));
        return Send(new(HttpMethod.Post, url) { Content = content }, json);
    }

    private static async Task<string> Send(HttpRequestMessage request, bool json)
    {
        request.Headers.Accept.ParseAdd(json ? JsonType : "*/*");
        using var response = await Http.SendAsync(request).ConfigureAwait(false);
        response.EnsureSuccessStatusCode();
        return await response.Content.ReadAsStringAsync().ConfigureAwait(false);
    }

    private static async Task<T?> Parse<T>(Task<string> answer) => KXJsonFacade.FromJson<T>(await answer.ConfigureAwait(false));
}

/// <summary>
/// Answers where the caller was, see <see cref="RequestHelperExtensions"/>. What a success callback throws goes to the other
/// one. The address is put together as it stands, without a slash between its parts.
/// </summary>
public sealed class KXRestfulByRestClient : SingletonI<KXRestfulByRestClient, IKXRestful>, IKXRestful
{
    public void PostSyncMS<TRequest>(string urlRoot, TRequest request, Action callback, Action<Exception> errorCallback) =>
        throw new NotSupportedException();

    public void PostWithFilesSyncMS<TRequest, TResponse>(
        string urlRoot, UploadFileCmd[] cmds, Action<TResponse> callback, Action<Exception> errorCallback) =>
        throw new NotSupportedException();

    public void Post<TRequest>(string urlRoot, string urlBranch, TRequest request, Action callback, Action<Exception> errorCallback) =>
        Deliver(KXRestful.PostAsync(urlRoot + urlBranch, request, forceJson: false), _ => callback(), errorCallback);

    public void Post<TRequest, TResponse>(
        string urlRoot, string urlBranch, TRequest request, Action<TResponse> callback, Action<Exception> errorCallback) =>
        Deliver(KXRestful.PostAsync<TRequest, TResponse>(urlRoot + urlBranch, request), answer => callback(answer!), errorCallback);

    public void PostWithFiles<TRequest, TResponse>(
        string urlRoot, string urlBranch, UploadFileCmd[] cmds, Action<TResponse> callback, Action<Exception> errorCallback)
    {
        var form = new MultipartFormDataContent();
        foreach (var file in cmds)
            form.Add(new ByteArrayContent(file.Data!), file.Field!, file.File!);
        Deliver(KXRestful.PostForm<TResponse>(urlRoot + urlBranch, form), answer => callback(answer!), errorCallback);
    }

    private static void Deliver<T>(Task<T> answer, Action<T> callback, Action<Exception> errorCallback)
    {
        Wait().CatchAndLog();

        async Task Wait()
        {
            try
            {
                callback(await answer);
            }
            catch (Exception e)
            {
                errorCallback(e);
            }
        }
    }
}

public static class IKXRestfulExtension
{
    // The forms that wait have no branch.

    public static void PostSmart<TRequest>(
        this IKXRestful restful, bool sync, string urlRoot, string urlBranch, TRequest request, Action callback,
        Action<Exception> errorCallback)
    {
        if (sync)
            restful.PostSyncMS(urlRoot, request, callback, errorCallback);
        else
            restful.Post(urlRoot, urlBranch, request, callback, errorCallback);
    }

    public static void PostWithFilesSmart<TRequest, TResponse>(
        this IKXRestful restful, bool sync, string urlRoot, string urlBranch, UploadFileCmd[] cmds, Action<TResponse> callback,
        Action<Exception> errorCallback)
    {
        if (sync)
            restful.PostWithFilesSyncMS<TRequest, TResponse>(urlRoot, cmds, callback, errorCallback);
        else
            restful.PostWithFiles<TRequest, TResponse>(urlRoot, urlBranch, cmds, callback, errorCallback);
    }

    public static Task<TResponse> PostWithFileAsync<TRequest, TResponse>(
        this IKXRestful restful, string urlRoot, string urlBranch, UploadFileCmd[] cmds)
    {
        var answer = new TaskCompletionSource<TResponse>(TaskCreationOptions.RunContinuationsAsynchronously);
        restful.PostWithFiles<TRequest, TResponse>(urlRoot, urlBranch, cmds, answer.SetResult, answer.SetException);
        return answer.Task;
    }
}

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
