/*
 * Packs the commands of a match room like BytesPacker, but as pooled streams made by CreateStream.
 * Call names and argument order are the same in both classes, so a caller can choose either form
 * by what its transport takes. The methods hold no state and send nothing: each returns its
 * stream, and from then on the caller answers for it. A new command needs a method in both classes
 * with the same literal.
 */
using KXFrameWork.Rpc;

namespace RV58.ServerAPI;

public static partial class SPvpMatchServerAPI
{
    /// <summary>Each call as a pooled stream, which the caller disposes of.</summary>
    public static class StreamPacker
    {
        /// <summary>
        /// Hold the result in a using, even when the sending may throw; this class can't release it
        /// later.
        /// </summary>
        public static KXPooledMemStream DoBeginBP(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoBeginBP", members, streamInfo, tolvar);

        /// <summary>
        /// index is passed by position right after the name, as in the byte form; no range is
        /// checked.
        /// </summary>
        public static KXPooledMemStream DoChangeCamp(int index, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoChangeCamp", index, members, streamInfo, tolvar);

        /// <summary>
        /// enable is the state to set, not a toggle.
        /// </summary>
        public static KXPooledMemStream DoChangeHostFirst(bool enable, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoChangeHostFirst", enable, members, streamInfo, tolvar);

        /// <summary>
        /// Carries no flag, so the packed call alone doesn't show whether the player becomes ready
        /// or not.
        /// </summary>
        public static KXPooledMemStream DoChangeReady(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoChangeReady", members, streamInfo, tolvar);

        /// <summary>
        /// Flag first, then level, both in one call, so the two settings can't arrive apart.
        /// </summary>
        public static KXPooledMemStream DoChangeStandardLevel(bool enable, int level, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoChangeStandardLevel", enable, level, members, streamInfo, tolvar);

        /// <summary>
        /// msg goes in whole: length and content aren't checked here, and an empty text is packed
        /// too.
        /// </summary>
        public static KXPooledMemStream DoChat(string msg, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoChat", msg, members, streamInfo, tolvar);

        /// <summary>
        /// Only the uid of the player to remove is an argument of its own.
        /// </summary>
        public static KXPooledMemStream DoKick(int uidKick, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoKick", uidKick, members, streamInfo, tolvar);

        /// <summary>
        /// Same method name as in the battle API, but a different agent before the dot, so leaving
        /// a room isn't leaving a battle.
        /// </summary>
        public static KXPooledMemStream DoQuit(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.DoQuit", members, streamInfo, tolvar);

        public static KXPooledMemStream PickCard(string card, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.PickCard", card, members, streamInfo, tolvar);

        /// <summary>
        /// uuid is a string, not a Guid, so its form isn't checked before packing.
        /// </summary>
        public static KXPooledMemStream PickOrb(string uuid, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpMatchServerAgent.PickOrb", uuid, members, streamInfo, tolvar);
    }
}
