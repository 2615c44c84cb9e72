/*
 * Tests that KXEasyStack keeps its fixed capacity of 2, that a refused push changes nothing, and
 * that errors carry the stack's name.
 */
namespace Base.Tests.Collections;

public class KXEasyStackTests
{
    [Fact]
    public void Never_grows_and_never_gives_what_is_not_there()
    {
        var stack = new KXEasyStack<int>("s", 2);
        stack.Push(1);
        stack.Push(2);
        Assert.Contains("溢出[s]", Assert.Throws<Exception>(() => stack.Push(3)).Message);
        Assert.Equal(2, stack.Pop());
        Assert.Equal(1, stack.Peek());

        stack.Reset();
        Assert.True(stack.Empty);
        Assert.Contains("空[s]", Assert.Throws<Exception>(() => stack.Pop()).Message);
    }
}
