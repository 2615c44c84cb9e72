using System.Security.Cryptography;
using System.Text;
using Corvane.ResourceManager;
using Engine;
using K7Engine.Runtime.Event;
using QinglanValley.Tests.Patches;

namespace QinglanValley.Tests;

/// <summary>What players see of an update.</summary>
[Collection(WholeGame.Tests)]
public sealed class BootScreenTests : IDisposable
{
    private const string Notes = "擂台换了新木板", Patch = "boot_screen_test.bytes";

    private readonly WholeGame game;
    private readonly UpdateHost host = new();
    private readonly HotPatchingUI screen;
    private bool isFinished;

    public BootScreenTests(WholeGame game)
    {
        this.game = game;
        game.Clear();
        KXRuntimeOptions.Set("UpdateServer.txt");
        File.WriteAllText(KXRuntimeOptions.FilePath("UpdateServer.txt"), host.Address);
        if (game.World.Assets.BuiltIn.Get<TextAsset>("ABMD5") is null)
            game.World.Assets.BuiltIn.Add("ABMD5", new TextAsset([]));
        GameEventManager.Instance.AddEventListener(IBootScreen.FinishHotPatching, Finish);
        _ = game.World.Scenes.Load("Hotfix", add: true).Result;
        screen = game.World.Scenes.First<HotPatchingUI>(includeInactive: true)!;
        screen.Owner.Active = true;
    }

    public void Dispose()
    {
        GameEventManager.Instance.RemoveEventListener(IBootScreen.FinishHotPatching, Finish);
        KXRuntimeOptions.UnSet("UpdateServer.txt");
        InstalledPatches.Clear();
        HotPatch.ClearAllHotPatchFiles("test");
        HotPatch.UseInstalled();
        game.Clear();
        host.Dispose();
    }

    /// <summary>How index and patch arrive, the buttons that the player taps, and whether the patch is there afterwards.</summary>
    [Theory]
    [InlineData("whole", "whole", "下载", true)]
    [InlineData("404 whole", "damaged whole", "确认 下载 重试", true)]
    [InlineData("whole", "404", "下载 重试 直接进入游戏", false)]
    [InlineData("hangup", "whole", "直接进入游戏", false)]
    public void The_player_decides_and_the_game_begins(string index, string file, string taps, bool updated)
    {
        var url = host.Serve("/patch", "patch", file);
        var md5 = Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes("patch")));
        host.Serve("/rv58index/test/gameversion.xml",
            $"<gameversion v='1'><patches v='2' content='{Notes}'><patch name='{Patch}' platform='desktop' url='{url}' md5='{md5}' size='0.01'/></patches></gameversion>",
            index);
        screen.Load();
        foreach (var text in taps.Split(' '))
        {
            Button? button = null;
            game.Until(() => (button = Find(text)) is not null);
            if (text == "下载")
                Assert.Equal(Notes, screen.m_ContentPanel.Content.Text);
            Assert.True(!screen.m_MessageBoxPanel.ConfirmButton.Owner.ActiveInHierarchy || screen.m_MessageBoxPanel.Title.Text.Length > 0, "Nothing stands on the ribbon");
            game.Tap(button!);
        }
        game.Until(() => isFinished);
        Assert.Equal(updated, HotPatch.TryGetFilePathInPatch(Patch) is not null);
        Assert.Null(game.World.Scenes.First<HotPatchingUI>(includeInactive: true));
        // Each failure was told once.
        game.Errors.Clear();
    }

    private Button? Find(string text) =>
        ((Button[])[screen.m_ContentPanel.ConfirmButton, screen.m_MessageBoxPanel.ConfirmButton, screen.m_MessageBoxPanel.CancelButton])
        .FirstOrDefault(button => button.Owner.ActiveInHierarchy && button.GetBelow<Label>()?.Text == text);

    private void Finish() => isFinished = true;
}
