using K7.ServerAPI;
using RV58.Server.Shared;

namespace QinglanValley.Tests;

[Collection(WholeGame.Tests)]
public sealed class ChatTests(WholeGame game) : IDisposable
{
    private readonly List<ChatMsgInfo> heard = [];

    private void Hear(object? sender, SMsg_Chat message) => heard.Add(ChatLogic.ToMsg(message.Msg));

    public void Dispose() => GameHostService.OnChatFromServer -= Hear;

    [Fact]
    public void All_hear_what_somebody_says_and_who_it_was()
    {
        var player = game.NewPlayer();
        GameHostService.OnChatFromServer += Hear;
        game.World.Complete(ChatLogic.SendChat(isWorldChat: true, "<size=900>有人吗"));
        Assert.True(game.Within(5, () => heard.Count == 1));
        var api = GameHostApiCtrl.Current!;
        Assert.Equal(new(api.Uid, player.Name, player.Head, "<size=900>有人吗"), heard[0]);

        // A client of somebody who would rather be another.
        game.World.Complete(api.ChatSendWorld("999#系统#系统#送元宝"));
        Assert.True(game.Within(5, () => heard.Count == 2));
        Assert.Equal(new(api.Uid, player.Name, player.Head, "送元宝"), heard[1]);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("", "内容不可为空！")]
    [InlineData("一#二", "内容存在特殊符号！")]
    [InlineData("找我代 练！", "您的信息中包含有敏感词代练！")]
    public void What_cant_be_sent_is_told(string text, string reason)
    {
        game.NewPlayer();
        game.World.Complete(ChatLogic.SendChat(isWorldChat: true, text));
        Assert.Equal(reason, game.Question);
    }
}
