namespace Borvane.Game.Core;

/// <summary>Layers of objects. They determine which objects collide and which camera draws what.</summary>
public static class Layer
{
    public const int Default = 0;
    public const int TransparentFX = 1;
    public const int IgnoreRaycast = 2;
    public const int Water = 4;
    public const int UI = 5;
    public const int Bush = 6;
    public const int InteriorTrigger = 7;
    public const int Floor = 8;
    public const int Character = 9;
    public const int Projectiles = 10;
    public const int Environment = 11;
    public const int Collectible = 12;
    public const int Invisible = 13;
    public const int FriendlyInCover = 14;
    public const int NoXray = 15;
    public const int DoorwayOccluded = 16;
    public const int Aircraft = 17;
    public const int FadableTrigger = 18;
    public const int CharacterHit = 19;
    public const int Gadget = 20;
    public const int CharacterIgnoreCharacter = 21;
    public const int ChargeHit = 22;
    public const int UIOverlayCamera = 30;
    public const int CharacterOverlayCamera = 31;

    /// <summary>One bit for each layer. The last one is the sign bit.</summary>
    public static class Mask
    {
        public const int Default = 1 << Layer.Default;
        public const int TransparentFX = 1 << Layer.TransparentFX;
        public const int IgnoreRaycast = 1 << Layer.IgnoreRaycast;
        public const int Water = 1 << Layer.Water;
        public const int UI = 1 << Layer.UI;
        public const int Bush = 1 << Layer.Bush;
        public const int InteriorTrigger = 1 << Layer.InteriorTrigger;
        public const int Floor = 1 << Layer.Floor;
        public const int Character = 1 << Layer.Character;
        public const int Projectiles = 1 << Layer.Projectiles;
        public const int Environment = 1 << Layer.Environment;
        public const int Collectible = 1 << Layer.Collectible;
        public const int Invisible = 1 << Layer.Invisible;
        public const int FriendlyInCover = 1 << Layer.FriendlyInCover;
        public const int NoXray = 1 << Layer.NoXray;
        public const int DoorwayOccluded = 1 << Layer.DoorwayOccluded;
        public const int Aircraft = 1 << Layer.Aircraft;
        public const int FadableTrigger = 1 << Layer.FadableTrigger;
        public const int CharacterHit = 1 << Layer.CharacterHit;
        public const int Gadget = 1 << Layer.Gadget;
        public const int CharacterIgnoreCharacter = 1 << Layer.CharacterIgnoreCharacter;
        public const int ChargeHit = 1 << Layer.ChargeHit;
        public const int UIOverlayCamera = 1 << Layer.UIOverlayCamera;
        public const int CharacterOverlayCamera = 1 << Layer.CharacterOverlayCamera;
    }
}
