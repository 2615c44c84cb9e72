/*
 * Checks which mouse events DoubledButtons.Has reports as ones to leave out. Each case lays out an
 * event and its details by hand, links them by a pointer and passes the event's address.
 */
using System.Buffers.Binary;

namespace Engine.Desktop.Tests.Window;

public sealed unsafe class DoubledButtonsTests
{
    private const int SharedPointer = 2, Mouse = 9, Press = 4, Release = 5, Motion = 6;

    /// <summary>Events lie in memory as X11 lays them out on 64-bit machines.</summary>
    [Theory]
    [InlineData(Press, SharedPointer, 1, false)]
    [InlineData(Press, Mouse, 1, true)]
    [InlineData(Release, SharedPointer, 3, false)]
    [InlineData(Release, Mouse, 3, true)]
    [InlineData(Press, Mouse, 8, true)]
    [InlineData(Press, Mouse, 4, false)] // The wheel
    [InlineData(Release, Mouse, 7, false)]
    [InlineData(Motion, Mouse, 0, false)]
    public void A_button_is_told_by_the_shared_pointer_alone(int kind, int device, int button, bool isLeftOut)
    {
        Span<byte> all = stackalloc byte[192], data = stackalloc byte[192];
        all.Clear();
        data.Clear();
        // Two devices are written, and the second is Mouse in every case. The rows with
        // SharedPointer therefore fail if the decision is taken from the field at 52 instead of
        // the one at 48.
        Write(data, 48, device);
        Write(data, 52, Mouse);
        Write(data, 56, button);
        Write(all, 0, 35);
        Write(all, 36, kind);
        fixed (byte* e = all, details = data)
        {
            *(byte**)(e + 48) = details;
            Assert.Equal(isLeftOut, DoubledButtons.Has((nint)e));
        }

        static void Write(Span<byte> to, int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(to[at..], value);
    }
}
