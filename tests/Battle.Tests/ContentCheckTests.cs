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
            foreach (var folder in new[] { "Rows", "Host", Assets, "Assets/BuildSource/Battle/BattleBox" })
                Copy(folder);
            Assert.Equal((0, ""), Check());

            Change("SkillAsset/card_fenghuo.yaml", "Key: buff,", "Key: bufff,");
            Change("SkillAsset/shi_pan_aoyi.yaml", "Cond: \"[%dis%][<]5\", Cmd: \"{Src: target}\"", "Cond: \"[%diss%][<]x5\", Cmd: \"{Scr: target}\"");
            Change("TalentAsset/tao_guiyan.yaml", "on_friend_drop", "on_frend_drop");
            Change("BuffAsset/liuxue.yaml", "MaxLevel: 1", "MaxLevel: 0");
            Change("CardAsset/polu.yaml", "*2.2)&]点伤害", "*2.5)&]点伤害");
            Change("CardAsset/jifeng.yaml", "Src: target, Buff", "Src: caster, Buff");
            Change("CardAsset/huichun.yaml", "[%custom_var:ka#huichun%]", "[%dps%]");
            Change("RoleAsset/qi_ye.yaml", "SubSkill: qi_ye_sub", "SubSkill: qi_ye_auto");
            Change("RoleAsset/wen_sheng.yaml", "SubSkill: wen_sheng_sub", "");
            Change("../../../Rows/InfiniteAreaBean.yaml", "AreaIndex: 14, FirstMoney: 7800", "AreaIndex: 15, FirstMoney: 7800");
            Change("../../../Host/story.yaml", "Money,,200", "Money,200");
            Change("CardAsset/huxinPVE.yaml", "Dur: 2, Level: 1}\"}", "Dur: 2, Level: 1}}");
            Change("CardAsset/huxin.yaml", "Dur: 1.5, Level: 1}\"}", "Dur: [%dps], Level: 1}\"}");
            Change("CardAsset/yixing.yaml", "Tar: c_minhp_teammate", "Tar: c_minhp_teamate");
            var (code, told) = Check();
            Assert.Equal(1, code);
            Assert.Equal(17, told.Split('\n', StringSplitOptions.RemoveEmptyEntries).Length);
            foreach (var problem in new[]
            {
                "card_fenghuo.yaml(10,20): error CONTENT: there is no command bufff; did you mean buff?",
                "shi_pan_aoyi.yaml(14,42): error CONTENT: there is no variable diss; did you mean dis?",
                "shi_pan_aoyi.yaml(14,51): error CONTENT: [<]x5 compares with what is no number",
                "interrupt has no argument Scr; did you mean Src?",
                "tao_guiyan.yaml(11,14): error CONTENT: there is no trigger on_frend_drop; did you mean on_friend_drop?",
                "liuxue.yaml(5,1): error CONTENT: MaxLevel must be at least 1",
                "qi_ye.yaml(7,11): error CONTENT: qi_ye_auto is of the type AUTO, not SUB_SKILL",
                "without a SubSkill wen_sheng never comes onto the field",
                "floor 114 is number 14 of area 8; its AreaId and AreaIndex say 8 and 15",
                "shandao_tong gives \"Money,200\", which should be",
                "CardAsset/jifeng.yaml(11,32): error CONTENT: buff: a card's caster isn't on the field",
                "CardAsset/huichun.yaml(10,1): error CONTENT: huichun does the same at every level",
                "CardAsset/huxinPVE.yaml(12,3): error CONTENT: the script can't be read",
                "CardAsset/huxin.yaml(12,32): error CONTENT: the script can't be read",
                "CardAsset/huxin.yaml(12,61): error CONTENT: [%dps has no end",
                "exchange_pos: c_minhp_teamate names no role; did you mean c_minhp_teammate?",
                "CardAsset/polu.yaml(8,1): error CONTENT: Desc tells [%custom_var:ka#polu%]*2.5",
            })
                Assert.Contains(problem, told, StringComparison.Ordinal);

            Change("RoleAsset/shi_pan.yaml", "Sex: 0", "Sex: none");
            Assert.Contains("RoleAsset/shi_pan.yaml: line 3: ", Check().Told, StringComparison.Ordinal);
            Change("RoleAsset/shi_pan.yaml", "Sex: none", "Sex: 0");
            Change("../../../Host/story.yaml", "once: true", "once: ever");
            Assert.Contains("story.yaml(5,29): error CONTENT: ", Check().Told, StringComparison.Ordinal);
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
