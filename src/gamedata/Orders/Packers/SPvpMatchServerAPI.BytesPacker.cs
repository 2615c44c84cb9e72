/*
 * Packs the commands of a match room into byte arrays: settings, chat, kicking, leaving and
 * picking. Each method gives MethodPacker.Void a fixed name that starts with SPvpMatchServerAgent,
 * then its own arguments, then the three optional ones. No method checks its input or remembers an
 * earlier call, so the order of commands and the right to give them aren't enforced here.
 * StreamPacker mirrors the list and has to change along with it.
 */
using KXFrameWork.Rpc;

namespace RV58.ServerAPI;

public static partial class SPvpMatchServerAPI
{
    /// <summary>Each call as bytes.</summary>
    public static class BytesPacker
    {
        /// <summary>
        /// Needs no argument, so the call doesn't say who begins; members is the only place for
        /// further values.
        /// </summary>
        public static byte[] DoBeginBP(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoBeginBP", members, streamInfo, tolvar);

        /// <summary>
        /// index is passed on unchecked, negative values included.
        /// </summary>
        public static byte[] DoChangeCamp(int index, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoChangeCamp", index, members, streamInfo, tolvar);

        /// <summary>
        /// Sends the wanted state, so repeating the call with the same value asks for the same
        /// thing.
        /// </summary>
        public static byte[] DoChangeHostFirst(bool enable, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoChangeHostFirst", enable, members, streamInfo, tolvar);

        /// <summary>
        /// Unlike DoChangeHostFirst it carries no wanted state, only the request to change.
        /// </summary>
        public static byte[] DoChangeReady(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoChangeReady", members, streamInfo, tolvar);

        /// <summary>
        /// level is packed even when enable is false, so the caller always has to give one.
        /// </summary>
        public static byte[] DoChangeStandardLevel(bool enable, int level, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoChangeStandardLevel", enable, level, members, streamInfo, tolvar);

        public static byte[] DoChat(string msg, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoChat", msg, members, streamInfo, tolvar);

        /// <summary>
        /// uidKick is the player to remove, not the one who asks; the caller isn't among the
        /// arguments.
        /// </summary>
        public static byte[] DoKick(int uidKick, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoKick", uidKick, members, streamInfo, tolvar);

        public static byte[] DoQuit(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.DoQuit", members, streamInfo, tolvar);

        /// <summary>
        /// Cards are picked by a string and orbs, below, by a uuid string; both are plain strings,
        /// so the compiler won't notice a mix-up.
        /// </summary>
        public static byte[] PickCard(string card, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.PickCard", card, members, streamInfo, tolvar);

        public static byte[] PickOrb(string uuid, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpMatchServerAgent.PickOrb", uuid, members, streamInfo, tolvar);
    }
}
