namespace QinglanValley;

/// <summary>What players say to each other: sent, read, and kept by conversation.</summary>
public static class ChatLogic
{
    private const int MostKept = 200;
    private const string World = "world";

    /// <summary>Between the parts of a message on its way, so nobody can write it.</summary>
    private const char Separator = '#';

    private static readonly Dictionary<string, List<ChatMsgInfo>> _chattingContent = [];

    /// <summary>Says it to all, or tells the player why not. His own lines come back from the host like everybody's.</summary>
    public static async Task SendChat(bool isWorldChat, string? text)
    {
        if (Refusal(text) is { } reason)
            UITools.ShowConfirmBox(reason);
        else if (isWorldChat && GameHostApiCtrl.Current is { Root: { } player } api)
            await api.ChatSendWorld(string.Join(Separator, api.Uid.ToString(CultureInfo.InvariantCulture), player.Name, player.Head, text));
    }

    /// <exception cref="FormatException">It isn't a message.</exception>
    public static ChatMsgInfo ToMsg(string? payload)
    {
        if (payload?.Split(Separator) is [var uid, var name, var head, var text, ..] && int.TryParse(uid, CultureInfo.InvariantCulture, out var sender))
            return new(sender, name, head, text);
        EngineConsole.Error($"聊天消息无法识别：{payload}");
        throw new FormatException("This is no chat message");
    }

    /// <inheritdoc cref="ToMsg"/>
    public static void AddMsgToCache(object? sender, ChatMsgType type, string? payload)
    {
        var message = ToMsg(payload);
        if (type is not (ChatMsgType.Friend or ChatMsgType.World))
            return;
        var key = type == ChatMsgType.World ? World : message.UID.ToString(CultureInfo.InvariantCulture);
        if (!_chattingContent.TryGetValue(key, out var conversation))
            _chattingContent[key] = conversation = [];
        if (conversation.Count == MostKept)
            conversation.RemoveAt(0);
        conversation.Add(message);
    }

    private static string? Refusal(string? text) =>
        string.IsNullOrEmpty(text) ? "内容不可为空！" :
        text.Contains(Separator) ? "内容存在特殊符号！" :
        SensitiveWord.Match(text, out var word) ? $"您的信息中包含有敏感词{word}！" : null;
}

/// <summary>Something that a player said.</summary>
public readonly record struct ChatMsgInfo(int UID, string Name, string Head, string Msg)
{
    /// <summary>Takes no room, and keeps what follows from being a tag.</summary>
    private const string NoTag = "<\u2060";

    /// <summary>For a log of many speakers. Nobody colours or enlarges it with tags of his own.</summary>
    public string Line => $"{Name}:{Msg}".Replace("<", NoTag, StringComparison.Ordinal);
}
