/*
 * Gives the text echo of EchoAction the id 5.
 */
namespace KXFrameWork.Scut;

public sealed class Action5() : EchoAction(5);
