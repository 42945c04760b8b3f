/*
 * Takes party, pet and skill state and draws nothing; its three areas change only from outside.
 */
using Zq.Engine;
using Zq.State.Party;
using Zq.State.Pets;
using Zq.State.Skills;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class PartyWnd
{
    public Rect ScreenRect, PetRect, BuffRect;
    public void Draw(PartyState party, PetState pet, SkillState skills) { }
}
