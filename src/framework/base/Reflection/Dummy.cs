/// <summary>For tests of type names: a type without a namespace.</summary>
public sealed class Dummy;

namespace KXFrameWork.Common.User
{
    /// <summary>Keeps the namespace for programs that name it.</summary>
    public class Dummy;
}
