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
