namespace Samples.Tests;

public sealed class ConsoleSampleTests
{
    [Theory]
    [InlineData("", "云淡风轻")]
    [InlineData("Sample_Rain", "山雨欲来")]
    public async Task The_program_boots_serves_logs_and_ends(string option, string weather)
    {
        var root = Directory.CreateTempSubdirectory("sample").FullName;
        var options = Directory.CreateDirectory(Path.Combine(root, "_KXRuntimeOptions")).FullName;
        if (option != "")
            File.WriteAllText(Path.Combine(options, option), "");

        var output = await SampleProgram.Run("ConsoleSample", root);
        Assert.Contains("/ 0错误]", output);
        Assert.Contains($"青岚：今日{weather}", output);
        Assert.Contains($"行者：今日{weather}", output);
        var log = Assert.Single(Directory.GetFiles(root, "LOG_*_G.log", SearchOption.AllDirectories));
        Assert.Contains($"Sample       青岚：今日{weather}", await File.ReadAllTextAsync(log));
    }
}
