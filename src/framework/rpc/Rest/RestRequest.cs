namespace KXFrameWork.Net;

/// <summary>A request on its way to a web service: the address, one object as the body, and what the headers add.</summary>
public sealed class RestRequest(Uri address)
{
    public Uri Address { get; } = address;
    public object? Body { get; set; }
    public Dictionary<string, string> Headers { get; } = [];

    public RestRequest AddBearerToken(string token)
    {
        Headers["Authorization"] = "Bearer " + token;
        return this;
    }
}
