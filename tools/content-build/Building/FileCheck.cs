using Engine;

namespace ContentBuild;

/// <summary>Reads a picture or sound as the game does. A broken one is found here, not by players.</summary>
internal static class FileCheck
{
    /// <returns>What is wrong with it; null when nothing is.</returns>
    public static string? Find(string key, Func<byte[]> read)
    {
        try
        {
            switch (new AssetFile(key, read()).As(typeof(Asset)))
            {
                case Texture picture:
                    picture.Take().Dispose();
                    return null;
                case AudioClip clip:
                    using (var sound = clip.Read())
                        return sound.Read(new float[clip.Channels]) == 0 ? "there is nothing to hear in it" : null;
                default:
                    return null;
            }
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            return e.Message;
        }
    }
}
