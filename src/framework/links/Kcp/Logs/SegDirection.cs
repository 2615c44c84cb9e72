/*
 * Tells whether a segment left or arrived; a dumped SegRecord begins with this number.
 */
namespace KXFrameWork.Net;

public enum SegDirection : byte
{
    Send = 0,
    Recv = 1,
}
