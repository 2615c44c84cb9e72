using System.Text;

namespace Merrow.Test;

/// <summary>Bytes go through each JSON engine that is bound, and from one to the other.</summary>
public static class SSByteArrayFixture
{
    public static void Do()
    {
        var info = new ClientInfo { Data = Encoding.UTF8.GetBytes("a🔥b关c▲▼") };
        ClientInfo?[] copies = [info.CloneByJsonN()];
        if (KXJsonFacade.HasSSJson)
            copies = [.. copies, KXJsonFacade.CloneByJsonS(info), KXJsonFacade.ToJsonSFromN(info), KXJsonFacade.ToJsonNFromS(info)];
        foreach (var copy in copies)
            Check.Same(info.Data, copy!.Data);
    }

    public sealed class ClientInfo
    {
        public byte[] Data { get; set; } = [];
    }
}
