using System.Collections;

namespace KXProtoBuf;

/// <summary>A struct in a box that is used again. Whoever gets one takes the value out once, which gives the box back.</summary>
public interface IKXBoxed
{
    /// <summary>The value in an ordinary box.</summary>
    object DeBox();

    /// <param name="list">A list of that struct.</param>
    void AppendList(IList list);
}
