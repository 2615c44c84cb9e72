using System.Diagnostics;

namespace Battle.Tests;

/// <summary>What authors are told while the game is built.</summary>
public class ContentCheckTests
{
    private const string Assets = "Assets/BuildSource/BattleAssets/";

    [Fact]
    public void Mistakes_are_told_with_their_file()
    {
        var content = Directory.CreateTempSubdirectory("battles");
        try
        {
            foreach (var folder in new[] { "Rows", Assets, "Assets/BuildSource/Battle/BattleBox" })
                Copy(folder);
            Assert.Equal((0, ""), Check());

            Change("RoleAsset/shi_pan.yaml", "SubSkill: shi_pan_sub", "SubSkill: shi_pan_sup");
            Change("SkillAsset/card_fenghuo.yaml", "Key: buff,", "Key: bluff,");
            Change("BuffAsset/liuxue.yaml", "MaxLevel: 1", "MaxLevel: 0");
            Change("../../../Rows/FarmFieldBean.yaml", "Name: qianji_shou", "Name: qianji_shu");
            Change("CardAsset/polu.yaml", "*2.2)&]点伤害", "*2.5)&]点伤害");
            var (code, told) = Check();
            Assert.Equal(1, code);
            Assert.Equal(5, told.Split('\n', StringSplitOptions.RemoveEmptyEntries).Length);
            Assert.Contains("RoleAsset/shi_pan.yaml: skills: there is no SkillAsset “shi_pan_sup”", told, StringComparison.Ordinal);
            Assert.Contains("FarmFieldBean “luhuo_4”: roles: there is no RoleAsset “qianji_shu”", told, StringComparison.Ordinal);
            Assert.Contains("CardAsset/polu.yaml: Desc tells [%custom_var:ka#polu%]*2.5", told, StringComparison.Ordinal);
            Assert.Contains("bluff", told, StringComparison.Ordinal);

            Change("RoleAsset/shi_pan.yaml", "Sex: 0", "Sex: none");
            Assert.Contains("RoleAsset/shi_pan.yaml", Check().Told, StringComparison.Ordinal);
        }
        finally
        {
            content.Delete(true);
        }

        (int Code, string Told) Check()
        {
            using var tool = Process.Start(
                new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "BattleTool.dll"), "check", content.FullName]) { RedirectStandardError = true })!;
            var told = tool.StandardError.ReadToEnd();
            tool.WaitForExit();
            return (tool.ExitCode, told);
        }

        void Change(string file, string old, string now)
        {
            var path = Path.Combine(content.FullName, Assets, file);
            var text = File.ReadAllText(path);
            Assert.Contains(old, text, StringComparison.Ordinal);
            File.WriteAllText(path, text.Replace(old, now, StringComparison.Ordinal));
        }

        void Copy(string folder)
        {
            foreach (var file in Directory.EnumerateFiles(Path.Combine(GameContent.OwnFolder, folder), "*", SearchOption.AllDirectories))
            {
                var copy = Path.Combine(content.FullName, Path.GetRelativePath(GameContent.OwnFolder, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
        }
    }
}
