namespace KXFrameWork.Common;

/// <summary>Plain GET requests of routines.</summary>
internal static class EngineHttp
{
    /// <summary>Tests put a net of their own here.</summary>
    public static HttpClient Client { get; set; } = new(HttpHandlers.Create());

    /// <param name="Data">Null when nobody could be reached.</param>
    /// <param name="Error">Null for a good answer.</param>
    public readonly record struct Answer(byte[]? Data, string? Error);

    public static async Task<Answer> Get(string url)
    {
        try
        {
            using var response = await Client.GetAsync(url).ConfigureAwait(false);
            var data = await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
            return new(data, response.IsSuccessStatusCode ? null : $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}");
        }
        catch (Exception e)
        {
            return new(null, e.Message);
        }
    }
}
