/*
 * Base message whose two subtypes are told apart by tags 2 and 3.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract]
[ProtoInclude(2, typeof(TestSubMessage1))]
[ProtoInclude(3, typeof(TestSubMessage2))]
public class TestBaseMessage;
