/*
 * Keeps a table from alias to folder and serves the files below those folders over GET. Map adds a
 * single route that looks the alias up at each request, so folders added or cleared later count
 * without mapping again.
 */
using System.Collections.Concurrent;
using MLib.Files;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace KXFrameWork.WebHost;

/// <summary>Folders whose files anybody may download who reaches the server.</summary>
public static class KXWebHostFolders
{
    private static readonly ConcurrentDictionary<string, string> folders = new(StringComparer.Ordinal);

    /// <param name="alias">Its name in addresses: "/alias/sub/file".</param>
    public static void Add(string alias, string path) => folders[alias] = path;

    public static void Clear() => folders.Clear();

    internal static void Map(IEndpointRouteBuilder routes) => routes.MapGet("/{alias}/{**path}", static async context =>
    {
        // For "/logs/a/b.txt" alias is "logs" and path "a/b.txt"; for "/logs" path is null, which
        // ends as 404.
        var (alias, path) = ((string)context.GetRouteValue("alias")!, (string?)context.GetRouteValue("path"));
        if (path is not null && folders.TryGetValue(alias, out var folder) && folder.Sub(path) is var file && file.IsSubOf(folder) && file.ExistsAsFile())
            await context.Response.SendFileAsync(file).ConfigureAwait(false);
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    });
}
