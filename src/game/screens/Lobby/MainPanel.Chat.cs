namespace QinglanValley;

// The chat, and what else the host says unasked.
public sealed partial class MainPanel
{
    private const int MostLines = 200;

    private readonly Queue<string> chat = [];

    public TextField m_InputField = null!;
    public Button m_SendButton = null!;
    public Label m_ChatText = null!;
    public ScrollView m_ChatScrollRect = null!;

    private void ListenToHost()
    {
        GameHostService.OnChatFromServer += OnChat;
        GameHostService.OnNewMailFromServer += OnNewMail;
        GameHostService.OnSystemMsgFromServer += OnSystemMessage;
        GameHostService.OnSystemChatFromServer += OnSystemChat;
    }

    private void StopListeningToHost()
    {
        GameHostService.OnChatFromServer -= OnChat;
        GameHostService.OnNewMailFromServer -= OnNewMail;
        GameHostService.OnSystemMsgFromServer -= OnSystemMessage;
        GameHostService.OnSystemChatFromServer -= OnSystemChat;
    }

    private void Welcome()
    {
        chat.Clear();
        ShowChat($"<color=yellow>欢迎来到青岚谷，{Data.Name}</color>");
    }

    private void Send()
    {
        var text = m_InputField.Text;
        if (string.IsNullOrWhiteSpace(text))
            return;
        UITools.BlockUIConnectTask(() => ChatLogic.SendChat(true, text));
        m_InputField.Text = "";
    }

    private void OnChat(object? sender, SMsg_Chat message)
    {
        ChatLogic.AddMsgToCache(sender, message.Type, message.Msg);
        ShowChat(ChatLogic.ToMsg(message.Msg).Line);
    }

    private void OnNewMail(object? sender, EventArgs e) => Mark(m_MailButton, true);

    private void OnSystemMessage(object? sender, string text)
    {
        var line = $"<color=#ff0000>系统消息:{text}</color>";
        UITools.DisplayPopInfo(line);
        ShowChat(line);
    }

    private void OnSystemChat(object? sender, string text) => ShowChat($"系统消息:{text}");

    private void ShowChat(string line)
    {
        if (chat.Count == MostLines)
            chat.Dequeue();
        chat.Enqueue(line);
        m_ChatText.Text = string.Join('\n', chat);
        ShowEndOfChat();
    }

    /// <summary>Once its height is known. It isn't while another window covers the lobby.</summary>
    private async void ShowEndOfChat()
    {
        await Frame.Next();
        if (!this.IsGone())
            m_ChatScrollRect.VerticalPosition = 0;
    }
}
