using System.Security.Cryptography;
using System.Text;
using KXFrameWork.Rpc;
using RV58;

namespace Client.Tests;

public sealed class DialogTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly List<string> told = [];

    private static UIManager Windows => UIManager.Instance;

    public DialogTests() => GameEventManager.Instance.AddEventListener(ClientEventID.Logout, LoggedOut);

    public void Dispose()
    {
        GameEventManager.Instance.Clear();
        game.Dispose();
    }

    [Fact]
    public void Every_question_is_answered_however_it_goes()
    {
        var replaced = UITools.ShowMessageBoxAsync("一");
        var closed = UITools.ShowAsyncMessageBox("二");
        Assert.False(game.World.Complete(replaced));
        Windows.CloseAllWindows();
        Assert.False(game.World.Complete(closed));
        var confirmed = UITools.ShowMessageBoxAsync("三");
        Windows.GetWindow<MessageBox>()!.m_ConfirmButton.Click();
        Assert.True(game.World.Complete(confirmed));

        // Only he says "no" for good.
        var unanswered = UITools.AskAsync("六");
        Windows.CloseAllWindows();
        Assert.Null(game.World.Complete(unanswered));
        var refused = UITools.AskAsync("七");
        Windows.GetWindow<MessageBox>()!.m_CancelButton.Click();
        Assert.False(game.World.Complete(refused));

        // Only a player can confirm, but whoever waits goes on.
        var told = UITools.ShowConfirmBoxAsync("四");
        var loading = UITools.WithLoadingUI(Task.FromResult(7), "五", seconds: 60);
        Windows.CloseAllWindows();
        game.World.Complete(told);
        Assert.Equal(7, game.World.Complete(loading));
    }

    [Fact]
    public void The_cover_goes_with_the_last_task_even_if_one_fails()
    {
        TaskCompletionSource first = new(), second = new();
        UITools.BlockUIConnectTask(() => first.Task);
        UITools.BlockUIConnectTask(() => second.Task);
        UITools.BlockUIConnectTask(() => throw new InvalidOperationException("as expected"));
        second.SetException(new InvalidOperationException("as expected"));
        game.World.Step();
        Assert.NotNull(Windows.GetWindow<ConnectingPanel>());
        first.SetResult();
        game.World.Step();
        // A double click isn't meant for what the answer has changed.
        Assert.NotNull(Windows.GetWindow<ConnectingPanel>());
        game.Wait(0.3f);
        Assert.Null(Windows.GetWindow<ConnectingPanel>());
    }

    [Fact]
    public void A_question_can_be_answered_while_a_server_works()
    {
        var asked = UITools.ShowMessageBoxAsync("重新连接？");
        UITools.ShowConnect();
        game.Wait(0.3f);
        game.World.Tap(Windows.GetWindow<MessageBox>()!.m_ConfirmButton);
        Assert.True(game.World.Complete(asked));
        UITools.HideConnect();
        game.Wait(0.3f);
        Assert.Null(Windows.GetWindow<ConnectingPanel>());
    }

    [Fact]
    public void A_loading_bar_fills_in_its_time()
    {
        var panel = Windows.ShowWindow<EffectLoadingPanel>()!;
        var full = panel.m_ProgressBar.Rect.Width;
        UITools.ShowEffectLoading("", 2, () => told.Add("done"));
        Assert.NotEqual("", panel.m_Text.Text);
        game.Wait(1);
        Assert.InRange(panel.m_ProgressBar.Rect.Width, full * 0.45f, full * 0.55f);
        game.Wait(1.4f);
        Assert.Empty(told);
        game.Wait(0.2f);
        Assert.Equal(["done"], told);
    }

    [Fact]
    public void What_a_download_looks_like_is_shown_without_one()
    {
        HotPatchingPanel.Test1();
        var panel = Windows.GetWindow<HotPatchingPanel>()!;
        game.Wait(1.5f);
        Assert.InRange(panel.m_Slider.Value, 0.45f, 0.55f);
        HotPatchingPanel.Test1();
        game.Wait(1.6f);
        Assert.Equal(1, panel.m_Slider.Value);
        Assert.Same(panel, Windows.GetWindow<HotPatchingPanel>());
    }

    [Fact]
    public void A_forbidden_word_is_refused()
    {
        Solo<IBinaryResourceLoader>.Bind(new Words("坏"));
        SensitiveWord.Reset();
        var panel = Windows.ShowWindow<InputMessagePanel>()!;
        panel.Show("名字", told.Add);
        game.Wait(0.3f);
        game.World.Type(panel.m_InputField, "坏刀");
        game.World.Tap(panel.m_BtnConfirm);
        Assert.Equal("输入内容包含敏感词汇坏", Windows.GetWindow<MessageBox>()!.m_Content.Text);
        Windows.CloseWindow<MessageBox>();
        panel.m_InputField.Text = "好刀";
        panel.m_BtnConfirm.Click();
        Assert.Equal(["好刀"], told);
    }

    [Fact]
    public void A_text_is_taken_once_and_may_lead_to_the_next_question()
    {
        var panel = Windows.ShowWindow<InputMessagePanel>()!;
        panel.Show("姓", first =>
        {
            told.Add(first);
            Windows.ShowWindow<InputMessagePanel>()!.Show("名", told.Add);
        });
        panel.m_InputField.Text = "李";
        panel.m_BtnConfirm.Click();
        Assert.Same(panel, Windows.GetWindow<InputMessagePanel>());
        Assert.Equal("", panel.m_InputField.Text);
        panel.m_InputField.Text = "白";
        panel.m_InputField.Submitted!(panel.m_InputField.Text);
        panel.m_InputField.Submitted(panel.m_InputField.Text);
        Assert.Equal(["李", "白"], told);
        Assert.Null(Windows.GetWindow<InputMessagePanel>());
    }

    [Fact]
    public void The_screen_turns_black_and_light_again()
    {
        var panel = Windows.ShowWindow<BlackPanel>()!;
        var change = panel.DoChangeScreen(isLight: false, 0.5f);
        game.Wait(0.26f);
        Assert.InRange(panel.m_BlackBG.Color.a, 0.4f, 0.6f);
        game.World.Complete(change);
        Assert.Equal(1, panel.m_BlackBG.Color.a);
        game.World.Complete(panel.DoChangeScreen(isLight: true, 0.5f));
        Assert.Equal(0, panel.m_BlackBG.Color.a);
    }

    [Theory]
    [InlineData(ErrorCode.NeedAuth, "TokenInvalid", "登录信息失效，请重新登录")]
    [InlineData(ErrorCode.NeedAuth, "Timeout", "服务器调用超时")]
    [InlineData(ErrorCode.NeedAuth, "else", "服务器调用错误")]
    [InlineData(ErrorCode.NotConnected, "Timeout", "服务器调用出错，退出登录")]
    public void A_failed_call_ends_in_one_logout(ErrorCode code, string reason, string text)
    {
        new GlobalUIController().RegisterUIEvent();
        GameEventManager.Instance.Send(ClientEventID.OnConnectionBroken, "x");
        Assert.Equal("网络连接断开,退出登录，原因:x", Windows.GetWindow<MessageBox>()!.m_Content.Text);
        GameEventManager.Instance.Send(ClientEventID.OnServerCallError, new CallInfo { ErrorCode = code, ErrorMsg = reason });
        Assert.Equal(text, Windows.GetWindow<MessageBox>()!.m_Content.Text);
        Windows.GetWindow<MessageBox>()!.m_ConfirmButton.Click();
        Assert.Equal(["logout"], told);
    }

    [Fact]
    public void Whoever_asks_for_a_reconnection_always_gets_an_answer()
    {
        new GlobalUIController().RegisterUIEvent();
        Ask();
        Windows.GetWindow<MessageBox>()!.m_ConfirmButton.Click();
        Ask();
        Windows.CloseAllWindows();
        Ask();
        Windows.GetWindow<MessageBox>()!.m_CancelButton.Click();
        Assert.Equal(["True", "False", "False", "logout"], told);

        void Ask() => GameEventManager.Instance.Send<string, Action<bool>>(ClientEventID.OnCheckNeedReconnection, "", answer => told.Add($"{answer}"));
    }

    private void LoggedOut() => told.Add("logout");

    private sealed class Words(string word) : IBinaryResourceLoader
    {
        private readonly byte[] bytes = Encoding.UTF8.GetBytes(word);

        public bool IsAssetExistsInStreamingAssets(string assetKey) => true;
        public long AssetSize(string assetKey) => bytes.Length;
        public byte[]? LoadBinary(string assetKey, bool errorLog) => bytes;
        public Stream? CreateStreamFromCEBinary(string resourceKey) => new MemoryStream(bytes);

        public Stream? CreateStreamFromCEBinary(string resourceKey, out IncrementalHash? md5Hasher)
        {
            md5Hasher = null;
            return CreateStreamFromCEBinary(resourceKey);
        }
    }
}
