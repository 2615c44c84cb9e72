namespace ContentBuild;

/// <summary>Lets one build at a time write to an output folder. Others wait until it is disposed.</summary>
internal static class Turn
{
    public static async Task<IDisposable> Take(string stateFile)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(stateFile))!);
        while (true)
        {
            try
            {
                return new FileStream($"{stateFile}.lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists($"{stateFile}.lock"))
            {
                await Task.Delay(50);
            }
        }
    }
}
