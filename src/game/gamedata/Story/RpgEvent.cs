/*
 * Forms the lowest level of the story, with parameters but no children.
 */
namespace RV58.Server.Shared.RpgSystem;

public sealed class RpgEvent : BaseRpgDomainPojo;
