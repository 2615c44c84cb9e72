namespace KXFrameWork.Net;

/// <summary>Settings of all room links. The program's configuration can set them, and what the server tells at the start.</summary>
public static class KCPGlobalOptions
{
    /// <summary>The largest message.</summary>
    public const int MaxAppSendSize = 65_536;

    /// <summary>Segments.</summary>
    public static int RecvWindow { get; set; } = Load(nameof(RecvWindow), 1024);

    /// <summary>Segments.</summary>
    public static int SndWindow { get; set; } = Load(nameof(SndWindow), 64);

    /// <summary>A segment is sent again when so many later ones were acknowledged.</summary>
    public static uint FastResend { get; set; } = Load(nameof(FastResend), 8u);

    /// <summary>How long acknowledgements wait for others, in milliseconds.</summary>
    public static uint ACKFlushIntervalClient { get; set; } = Load(nameof(ACKFlushIntervalClient), 5u);

    /// <summary>Both ends have to agree. It keeps datagrams from looking alike and is no protection.</summary>
    public static bool EnableKCPEncrypt { get; set; } = true;

    /// <summary>The server gets no further facts about the link's use.</summary>
    public static bool DisableKVDictFromClient { get; set; }

    private static T Load<T>(string name, T otherwise) where T : IParsable<T> =>
        AppConfigLoader.SafeLoadAppConfig($"{nameof(KCPGlobalOptions)}.{name}", otherwise);
}
