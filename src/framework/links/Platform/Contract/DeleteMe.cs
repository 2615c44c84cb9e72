/*
 * Names no user: the token alone says who is meant, and nothing comes back.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
[PlatformRoute("/User/DeleteMe", SignedIn = true)]
public sealed class DeleteMe : IReturnVoid;
