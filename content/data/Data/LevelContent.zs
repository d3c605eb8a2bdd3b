 {
	"items":{
		{
			"type":"ZMatchThree.Core.ItemColorPalette",
			"ID":"Palette",
			"storageElementFlags":"2",
			"color":{"105.235.90.255", "60.185.255.255", "255.80.85.255", "255.228.50.255", "190.100.255.255"}
		},
		{
			"type":"ZMatchThree.Core.StraightChipPhysic",
			"ID":"Straight",
			"storageElementFlags":"2",
			"acceleration":"32",
			"speedMax":"10.2",
			"speedInitial":"3.5",
			"bouncing":"1",
			"impulsMin":"0.5",
			"impulsMax":"6",
			"landBouncing":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"3"}
		},
		{
			"type":"ZMatchThree.Core.MatchThreeGameplay",
			"ID":"MatchThree",
			"body":"MatchThree",
			"storageElementFlags":"2",
			"slotRenderer":"Slots",
			"slotHighlighter":"SlotHighlighter",
			"squares":"0",
			"swapDuration":"0.15",
			"swapOffset":"0.08",
			"swapBouncing":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"6"},
			"matchBouncing":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"8"},
			"selectBouncing":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"3"},
			"combinations":{"$combinations"},
			"mixes":{"$recipes"}
		},
		{
			"type":"ZMatchThree.Core.DefaultChipGenerator",
			"ID":"ChipGenerator",
			"storageElementFlags":"2"
		},
		{
			"type":"ZMatchThree.Core.SimpleChip",
			"ID":"Chip",
			"storageElementFlags":"2",
			"body":"SimpleChip",
			"destroyingEffect":"ChipBurst",
			"scoreReward":"1",
			"destroyingDelay":"0"
		},
		{
			"type":"ZMatchThree.Core.Bomb",
			"ID":"SimpleBomb",
			"body":"Bomb",
			"destroyingEffect":"BombBlast",
			"scoreReward":"10",
			"destroyingDelay":"0.25",
			"activationType":"3",
			"hit":{
				"type":"ZMatchThree.Core.BombHit",
				"$hit":"SimpleBomb",
				"explosion":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"4", "force":"12"}
			}
		},
		{
			"type":"ZMatchThree.Core.LinedBomb",
			"ID":"HorizontalRocket",
			"body":"HorizontalRocket",
			"destroyingEffect":"RocketBlast",
			"scoreReward":"10",
			"destroyingDelay":"0.2",
			"activationType":"3",
			"hit":{
				"type":"ZMatchThree.Core.LinedBombHit",
				"$hit":"HorizontalRocket",
				"explosion":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"5"}
			}
		},
		{
			"type":"ZMatchThree.Core.LinedBomb",
			"ID":"VerticalRocket",
			"body":"VerticalRocket",
			"destroyingEffect":"RocketBlast",
			"scoreReward":"10",
			"destroyingDelay":"0.2",
			"activationType":"3",
			"hit":{
				"type":"ZMatchThree.Core.LinedBombHit",
				"$hit":"VerticalRocket",
				"explosion":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"5"}
			}
		},
		{
			"type":"ZMatchThree.Core.ColorNodeBomb",
			"ID":"Rainbow",
			"body":"Rainbow",
			"destroyingEffect":"RainbowCharge",
			"scoreReward":"10",
			"destroyingDelay":"0.2",
			"activationType":"3",
			"hit":{
				"type":"ZMatchThree.Core.NodeBombHit",
				"explosion":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"4"},
				"nodeEffect":"RainbowRay"
			}
		},
		{
			"type":"ZMatchThree.Core.ExplosionMix",
			"ID":"BombMix",
			"effectName":"BombMixBlast",
			"hit":{
				"type":"ZMatchThree.Core.BombHit",
				"$hit":"BombMix",
				"explosion":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"6", "force":"12"}
			}
		},
		{
			"type":"ZMatchThree.Core.LineExplosionMix",
			"ID":"RocketMix",
			"effectName":"RocketMixBlast",
			"hit":{
				"type":"ZMatchThree.Core.LinedBombHit",
				"$hit":"RocketMix",
				"explosion":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"5"}
			}
		},
		{
			"type":"ZMatchThree.Core.LineExplosionMix",
			"ID":"RocketBombMix",
			"effectName":"RocketBombMixBlast",
			"hit":{
				"type":"ZMatchThree.Core.LinedBombHit",
				"$hit":"RocketBombMix",
				"explosion":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"5"}
			}
		},
		{
			"type":"ZMatchThree.Core.RainbowMix",
			"ID":"RainbowMix",
			"effectName":"SpecialSymbolsMixEffect"
		},
		{
			"type":"ZMatchThree.Core.CardPack",
			"ID":"StealPack",
			"body":"CardPack",
			"destroyingEffect":"CardPackBurst",
			"destroyingDelay":"0.25"
		},
		{
			"type":"ZMatchThree.Core.CardPack",
			"ID":"AttackPack",
			"body":"CardPack",
			"destroyingEffect":"CardPackBurst",
			"destroyingDelay":"0.25"
		},
		{
			"type":"ZMatchThree.Core.CardPack",
			"ID":"ShieldPack",
			"body":"CardPack",
			"destroyingEffect":"CardPackBurst",
			"destroyingDelay":"0.25"
		},
		{
			"type":"ZMatchThree.Core.CardPack",
			"ID":"FreeMovePack",
			"body":"CardPack",
			"destroyingEffect":"CardPackBurst",
			"destroyingDelay":"0.25"
		},
		{
			"type":"ZMatchThree.Core.CardPack",
			"ID":"ClawPack",
			"body":"CardPack",
			"destroyingEffect":"CardPackBurst",
			"destroyingDelay":"0.25"
		},
		{
			"type":"ZMatchThree.Core.InvisibleChip",
			"ID":"InvisibleChip",
			"destroyingEffect":"RainbowSparkle",
			"destroyingDelay":"0.1"
		},
		{
			"type":"ZMatchThree.Core.RealisticChipPhysic", "ID":"Realistic", "acceleration":"32", "speedMax":"10.2",
			"speedInitial":"3.5", "bouncing":"1",
			"landBouncing":{"radius":"2", "force":"3"}
		},
		{
			"type":"ZMatchThree.Core.MatchThreeGameplay", "ID":"LocalSwap", "body":"LevelSounds", "slotRenderer":"LevelSlots",
			"slotHighlighter":"SlotHighlighter", "scoreEffect":"ScoreEffect",
			"shuffleFailReason":{"type":"Zentro.LocalizedText", "text":"No more matches!"},
			"squares":"0", "swapDuration":"0.15", "swapOffset":"0.08",
			"swapBouncing":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"6"},
			"matchBouncing":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"8"},
			"selectBouncing":{"type":"ZMatchThree.Core.ExplosionParameters", "radius":"2", "force":"3"},
			"combinations":{
				{"type":"ZMatchThree.Core.MatchThreeGameplay+Combination", "bomb":"ColorBomb", "ctype":"9", "count":"5"},
				{"type":"ZMatchThree.Core.MatchThreeGameplay+Combination", "bomb":"SimpleBomb", "ctype":"7", "count":"5"},
				{"type":"ZMatchThree.Core.MatchThreeGameplay+Combination", "bomb":"VerticalRocket", "ctype":"3", "count":"4"},
				{"type":"ZMatchThree.Core.MatchThreeGameplay+Combination", "bomb":"HorizontalRocket", "ctype":"5", "count":"4"}
			},
			"mixes":{
				{"type":"ChipMixRecipe", "first":"SimpleBomb", "second":"SimpleBomb", "mix":"BombMix"},
				{"type":"ChipMixRecipe", "first":"HorizontalRocket", "second":"HorizontalRocket", "mix":"RocketMix"},
				{"type":"ChipMixRecipe", "first":"HorizontalRocket", "second":"VerticalRocket", "mix":"RocketMix"},
				{"type":"ChipMixRecipe", "first":"VerticalRocket", "second":"VerticalRocket", "mix":"RocketMix"},
				{"type":"ChipMixRecipe", "first":"HorizontalRocket", "second":"SimpleBomb", "mix":"RocketBombMix"},
				{"type":"ChipMixRecipe", "first":"VerticalRocket", "second":"SimpleBomb", "mix":"RocketBombMix"},
				{"type":"ChipMixRecipe", "first":"ColorBomb", "second":"Chip", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"ColorBomb", "second":"SimpleBomb", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"ColorBomb", "second":"HorizontalRocket", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"ColorBomb", "second":"VerticalRocket", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"ColorBomb", "second":"ColorBomb", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"ColorBomb", "second":"Jumper", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"ColorBomb", "second":"RingedJumper", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"Jumper", "second":"SimpleBomb", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"Jumper", "second":"HorizontalRocket", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"Jumper", "second":"VerticalRocket", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"RingedJumper", "second":"SimpleBomb", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"RingedJumper", "second":"HorizontalRocket", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"RingedJumper", "second":"VerticalRocket", "mix":"ChipMix"},
				{"type":"ChipMixRecipe", "first":"Jumper", "second":"Jumper", "mix":"JumperMix"},
				{"type":"ChipMixRecipe", "first":"Jumper", "second":"RingedJumper", "mix":"JumperMix"},
				{"type":"ChipMixRecipe", "first":"RingedJumper", "second":"RingedJumper", "mix":"JumperMix"}
			}
		},
		{
			"type":"ZMatchThree.Core.MatchChainGameplay", "ID":"Chain", "body":"LevelSounds", "slotRenderer":"LevelSlots",
			"slotHighlighter":"SlotHighlighter", "scoreEffect":"ScoreEffect",
			"shuffleFailReason":{"type":"Zentro.LocalizedText", "text":"No more matches!"},
			"line":"ChainLine",
			"selectBouncing":{"radius":"2", "force":"4"},
			"unselectBouncing":{"radius":"2", "force":"3"},
			"combinations":{
				{
					"type":"ZMatchThree.Core.MatchChainGameplay+Combination", "bomb":"RingedBomb", "count":"7", "vertical":"2",
					"horizontal":"2"
				},
				{
					"type":"ZMatchThree.Core.MatchChainGameplay+Combination", "bomb":"RingedVerticalRocket", "count":"5",
					"vertical":"2", "horizontal":"1"
				},
				{
					"type":"ZMatchThree.Core.MatchChainGameplay+Combination", "bomb":"RingedHorizontalRocket", "count":"5",
					"vertical":"1", "horizontal":"2"
				}
			},
			"mixes":{{"type":"ChipMixRecipe", "first":"RingedHorizontalRocket", "second":"RingedVerticalRocket", "mix":"RocketMix"}}
		},
		{
			"type":"ZMatchThree.Core.MatchClickGameplay", "ID":"Click", "body":"LevelSounds", "slotRenderer":"LevelSlots",
			"slotHighlighter":"SlotHighlighter", "scoreEffect":"ScoreEffect",
			"shuffleFailReason":{"type":"Zentro.LocalizedText", "text":"No more matches!"},
			"clickBouncing":{"radius":"2", "force":"3"},
			"matchBouncing":{"radius":"2", "force":"8"},
			"combinations":{
				{
					"type":"ZMatchThree.Core.MatchClickGameplay+Combination", "bomb":"RingedBomb", "count":"5", "vertCount":"1",
					"horizCount":"1"
				},
				{
					"type":"ZMatchThree.Core.MatchClickGameplay+Combination", "bomb":"RingedHorizontalRocket", "count":"4",
					"vertCount":"0", "horizCount":"0"
				}
			},
			"mixes":{{"type":"ChipMixRecipe", "first":"RingedBomb", "second":"RingedHorizontalRocket", "mix":"RocketBombMix"}}
		},
		{
			"type":"ZMatchThree.Core.NodeBomb", "ID":"ColorBomb", "body":"Rainbow", "destroyingEffect":"RainbowCharge",
			"scoreReward":"10", "destroyingDelay":"0.2", "activationType":"3",
			"hit":{"explosion":{"radius":"2", "force":"4"}, "nodeEffect":"RainbowRay"}
		},
		{
			"type":"ZMatchThree.Core.JumpingBomb", "ID":"Jumper", "body":"Jumper", "scoreReward":"10", "destroyingDelay":"0.1",
			"activationType":"3", "MixPriority":"1", "jumpingEffectName":"JumperFlight",
			"startExplosion":{"radius":"2", "force":"6"},
			"endExplosion":{"radius":"1", "force":"2"}
		},
		{
			"type":"ZMatchThree.Core.JumpingColoredBomb", "ID":"RingedJumper", "body":"RingedJumper", "scoreReward":"10",
			"destroyingDelay":"0.1", "activationType":"3", "MixPriority":"1", "jumpingEffectName":"JumperFlight",
			"startExplosion":{"radius":"2", "force":"6"},
			"endExplosion":{"radius":"1", "force":"2"}
		},
		{
			"type":"ZMatchThree.Core.Bomb", "ID":"RingedBomb", "body":"RingedBomb", "destroyingEffect":"BombBlast",
			"scoreReward":"10", "destroyingDelay":"0.2", "overlay":"levels/overlay-bomb",
			"hit":{"$hit":"SimpleBomb", "explosion":{"radius":"4", "force":"12"}}
		},
		{
			"type":"ZMatchThree.Core.LinedBomb", "ID":"RingedHorizontalRocket", "body":"RingedHorizontalRocket",
			"destroyingEffect":"RocketBlast", "scoreReward":"10", "destroyingDelay":"0.2", "overlay":"levels/overlay-rocket",
			"hit":{"$hit":"HorizontalRocket", "explosion":{"radius":"2", "force":"5"}}
		},
		{
			"type":"ZMatchThree.Core.LinedBomb", "ID":"RingedVerticalRocket", "body":"RingedVerticalRocket",
			"destroyingEffect":"RocketBlast", "scoreReward":"10", "destroyingDelay":"0.2", "overlay":"levels/overlay-rocket",
			"hit":{"$hit":"VerticalRocket", "explosion":{"radius":"2", "force":"5"}}
		},
		{"type":"ZMatchThree.Core.MixableChipMix", "ID":"ChipMix"},
		{
			"type":"ZMatchThree.Core.JumpingMix", "ID":"JumperMix", "nodeEffectName":"JumperFlight", "count":"2",
			"startExplosion":{"radius":"2", "force":"6"},
			"endExplosion":{"radius":"1", "force":"2"}
		},
		{
			"type":"ZMatchThree.Core.CoconutCandy", "ID":"UniversalChip", "body":"UniversalChip", "destroyingEffect":"RainbowSparkle",
			"scoreReward":"5", "destroyingDelay":"0"
		},
		{
			"type":"ZMatchThree.Core.SimpleBlock", "ID":"Stone", "body":"Stone", "miniIcon":"levels/block-2", "layer":"1",
			"layersCount":"3", "layerScoreReward":"2", "scoreReward":"5", "destroyingDelay":"0", "layerDownEffect":"StoneChips",
			"destroyingEffect":"StoneBurst"
		},
		{
			"type":"ZMatchThree.Core.SimpleBlock", "ID":"Grate", "body":"Grate", "miniIcon":"levels/block-hole", "layer":"1",
			"layersCount":"1", "layerScoreReward":"2", "scoreReward":"5", "destroyingDelay":"0", "layerDownEffect":"StoneChips",
			"destroyingEffect":"Crumbs", "blockingType":"1"
		},
		{
			"type":"ZMatchThree.Core.BigSimpleBlock", "ID":"Boulder", "body":"Boulder", "destroyingEffect":"BoulderBurst",
			"scoreReward":"20", "destroyingDelay":"0"
		},
		{"type":"ZMatchThree.Core.LayoutBlock", "ID":"Deck", "slotRenderer":"Deck"},
		{
			"type":"ZMatchThree.Core.Jelly", "ID":"Jelly", "body":"Jelly", "miniIcon":"levels/jelly-2", "layer":"1",
			"layersCount":"2", "layerScoreReward":"2", "scoreReward":"5", "destroyingDelay":"0", "layerDownEffect":"JellySplash",
			"destroyingEffect":"JellySplash"
		},
		{
			"type":"ZMatchThree.Core.SimpleModifier", "ID":"Biscuit", "body":"Biscuit", "miniIcon":"levels/modifier-2", "layer":"1",
			"layersCount":"2", "layerScoreReward":"2", "scoreReward":"5", "destroyingDelay":"0", "layerDownEffect":"Crumbs",
			"destroyingEffect":"Crumbs"
		},
		{
			"type":"ZMatchThree.Core.Ingredient", "ID":"Pearl", "body":"Pearl", "miniIcon":"levels/ingredient", "scoreReward":"25",
			"destroyingDelay":"0"
		},
		{
			"type":"ZMatchThree.Core.Ladybird", "ID":"Ladybird", "body":"Ladybird", "miniIcon":"levels/ladybird", "scoreReward":"25",
			"destroyingDelay":"0",
			"moveExplosion":{"radius":"2", "force":"4"}
		},
		{"type":"ZMatchThree.Core.IngredientTarget", "ID":"Target", "body":"IngredientTarget"},
		{
			"type":"ZMatchThree.Core.Virus", "ID":"Virus", "body":"Virus", "miniIcon":"levels/virus", "destroyingEffect":"VirusBurst",
			"scoreReward":"5", "destroyingDelay":"0",
			"eating":{"radius":"2", "force":"8"}
		},
		{"type":"ZMatchThree.Core.Teleport", "ID":"Teleport", "body":"Teleport"},
		{"type":"ZMatchThree.Core.SlotTag", "ID":"TeleportExit", "body":"TeleportExit"},
		{"type":"ZMatchThree.Core.SlotTag", "ID":"Current", "body":"Current"},
		{"type":"ZMatchThree.Core.SlotTag", "ID":"Tag"},
		{
			"type":"ZMatchThree.Core.Walls", "ID":"Walls", "verticalWallBody":"UprightWall", "horizontalWallBody":"LevelWall",
			"cornerBody":"WallCorner"
		},
		{"type":"ZMatchThree.Core.Gravitation", "ID":"Gravitation"},
		{"type":"ZMatchThree.Core.ChipGeneratorCharge", "ID":"Charge"},
		{"type":"ZMatchThree.Core.ExtendedChipGenerator", "ID":"Dispenser", "body":"Dispenser"},
		{"type":"ZMatchThree.Core.ChipLimiter", "ID":"Limiter"},
		{"type":"ZMatchThree.Core.LevelMovements", "ID":"Moves", "body":"MovesCounter"},
		{
			"type":"ZMatchThree.Core.ColorCollectionGoal", "ID":"ColorGoal", "collectingEffect":"GoalFlight",
			"failReason":{"text":"Out of moves!"}
		},
		{
			"type":"ZMatchThree.Core.ContentCollectionGoal", "ID":"ContentGoal", "collectingEffect":"GoalFlight",
			"failReason":{"text":"Out of moves!"}
		},
		{
			"type":"ZMatchThree.Core.CombinationsGoal", "ID":"MatchesGoal", "icon":"levels/icon-matches",
			"failReason":{"text":"Out of moves!"}
		},
		{"type":"ZMatchThree.Core.StarGoal", "ID":"StarGoal", "icon":"icon-star", "count":"3", "failReason":{"text":"Out of moves!"}},
		{
			"type":"ZMatchThree.Core.BombsBonus", "ID":"RocketBonus", "storageElementFlags":"2",
			"feedback":{"text":"HIGH TIDE!"},
			"count":"8",
			"bombs":{"HorizontalRocket", "VerticalRocket"},
			"explosion":{"radius":"2", "force":"6"}
		},
		{"type":"ZMatchThree.Core.LevelBoosterSetAll", "ID":"AllLevelBoosters"},
		{"type":"ZMatchThree.Core.LevelBoosterSet", "ID":"LevelBoosters"},
		{"type":"ZMatchThree.Core.FieldBoosterSetAll", "ID":"AllFieldBoosters"},
		{"type":"ZMatchThree.Core.FieldBoosterSet", "ID":"FieldBoosters"},
		{
			"type":"ZMatchThree.Core.BombsBooster", "ID":"Rockets", "iconName":"levels/booster-rockets",
			"buttonName":"LevelBoosterButton",
			"titleText":{"text":"Rockets"},
			"descriptionText":{"text":"Two rockets wait for you on the board."},
			"bombs":{"HorizontalRocket", "VerticalRocket"},
			"explosion":{"radius":"2", "force":"8"}
		},
		{
			"type":"ZMatchThree.Core.BombsBooster", "ID":"Coconuts", "iconName":"levels/booster-bombs",
			"buttonName":"LevelBoosterButton",
			"titleText":{"text":"Coconuts"},
			"descriptionText":{"text":"Two bombs lie among the gems, ready to go off."},
			"bombs":{"SimpleBomb", "SimpleBomb"},
			"explosion":{"radius":"2", "force":"8"}
		},
		{
			"type":"ZMatchThree.Core.BombsBooster", "ID":"Jumpers", "iconName":"levels/booster-jumpers",
			"buttonName":"LevelBoosterButton",
			"titleText":{"text":"Jumpers"},
			"descriptionText":{"text":"Two bombs that leap at your goals."},
			"bombs":{"RingedJumper", "RingedJumper"},
			"explosion":{"radius":"2", "force":"8"}
		},
		{
			"type":"ZMatchThree.Core.LollipopBooster", "ID":"Mallet", "iconName":"levels/booster-mallet",
			"animationName":"MalletStrike", "buttonName":"FieldBoosterButton",
			"descriptionText":{"text":"Tap a cell: the mallet smashes what lies in it."},
			"hitBouncing":{"radius":"2", "force":"10"}
		},
		{
			"type":"ZMatchThree.Core.LinedBooster", "ID":"Harpoon", "iconName":"levels/booster-line", "animationName":"HarpoonShot",
			"buttonName":"FieldBoosterButton",
			"descriptionText":{"text":"Tap a gem: the harpoon clears its whole row."},
			"hit":{"$hit":"HorizontalRocket", "explosion":{"radius":"2", "force":"5"}}
		},
		{
			"type":"ZMatchThree.Core.WrappedBooster", "ID":"Keg", "iconName":"levels/booster-wrapped", "animationName":"KegBlast",
			"buttonName":"FieldBoosterButton",
			"descriptionText":{"text":"Tap a gem: the keg blasts it and everything around it."},
			"hit":{"$hit":"SimpleBomb", "explosion":{"radius":"4", "force":"12"}}
		},
		{
			"type":"ZMatchThree.Core.ShuffleBooster", "ID":"Shuffle", "iconName":"levels/booster-shuffle",
			"animationName":"ShuffleBox", "buttonName":"FieldBoosterButton",
			"descriptionText":{"text":"Tap the board: all gems are mixed anew."},
			"putChipBouncing":{"radius":"1", "force":"2"}
		}
	}
}