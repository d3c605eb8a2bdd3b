{
	"type":"LevelScriptOrdered", "order":"7", "world":"Pearl Isles", "id":"isles7", "name":"Shifting Sands", "local":"1",
	"stars":{"type":"LevelStars", "1":"150", "2":"300", "3":"450"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"20"}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"6x6", "gamePlay":"LocalSwap", "physic":"Straight", "seed":"707",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^ .^",
							".  .  .  .  .  . ",
							".  .  .t .t .  . ",
							".  .  .t .t .  . ",
							".  .  .  .  .  . ",
							".  .  .  .  .  . "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"},
						"t":{"ID":"Tag", "tags":"cache"}
					}
				},
				"layers":{
					{
						"type":"ZMatchThree.Core.SlotLayer", "ID":"Sides",
						"coordinates":{"0x0", "5x0", "0x1", "5x1", "0x2", "5x2", "0x3", "5x3", "0x4", "5x4", "0x5", "5x5"}
					},
					{
						"type":"ZMatchThree.Core.SlotLayer", "ID":"Core",
						"coordinates":{
							"1x2", "2x2", "3x2", "4x2", "1x3", "2x3", "3x3", "4x3", "1x4", "2x4", "3x4", "4x4", "1x5", "2x5", "3x5",
							"4x5"
						}
					},
					{"type":"ZMatchThree.Core.AllSlotsLayer", "ID":"All"}
				},
				"extensions":{
					{"type":"ContentInfo", "ID":"ColorGoal", "colcount":"45", "info":{"type":"ItemColorInfo", "t":"1", "ID":"0"}},
					{"type":"ContentInfo", "ID":"AllFieldBoosters"}
				}
			}
		},
		{"type":"ZMatchThree.Core.LayersControllerNode", "ID":"2", "layers":{{"type":"LayerAction", "ID":"Sides", "state":"1"}}},
		{"type":"ZMatchThree.Core.WaitTurnNode", "ID":"3", "count":"1"},
		{"type":"ZMatchThree.Core.EmitBombsNode", "ID":"4", "count":"2", "tag":"cache", "bombs":{"SimpleBomb"}},
		{"type":"ZMatchThree.Core.WaitTurnNode", "ID":"5", "count":"1"},
		{"type":"ZMatchThree.Core.LayersControllerNode", "ID":"6", "layers":{{"type":"LayerAction", "ID":"Core", "state":"2"}}},
		{"type":"ZMatchThree.Core.WaitTurnNode", "ID":"7", "count":"1"},
		{"type":"ZMatchThree.Core.LayersControllerNode", "ID":"8", "layers":{{"type":"LayerAction", "ID":"All", "state":"0"}}},
		{"type":"ZMatchThree.Core.ClearFieldNode", "ID":"9"},
		{"type":"ZMatchThree.Core.WaitGoalsReachedNode", "ID":"10"},
		{"type":"ZMatchThree.Core.DestroyFieldNode", "ID":"11"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"12",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"5x5", "gamePlay":"LocalSwap", "physic":"Straight", "seed":"708",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^",
							".  .  .  .  . ",
							".  .  .  .  . ",
							".  .  .  .  . ",
							".  .  .  .  . "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"}
					}
				}
			}
		},
		{
			"type":"Zentro.Dialogues.DialogueNode", "ID":"13",
			"instructions":{
				{"type":"Zentro.Dialogues.CharacterShowInstruction", "side":"0", "characterName":"Diver"},
				{
					"type":"Zentro.Dialogues.SayInstruction", "side":"0",
					"text":"A hidden lagoon! Up to three more moves, and whatever they bring is yours."
				},
				{"type":"Zentro.Dialogues.TapToContinueInstruction"}
			}
		},
		{"type":"Zentro.Dialogues.DialogueNode", "ID":"14", "instructions":{{"type":"Zentro.Dialogues.ClearInstruction"}}},
		{"type":"ZMatchThree.Core.WaitTurnNode", "ID":"15", "count":"3"},
		{"type":"ZMatchThree.Core.WaitGoalsReachedNode", "ID":"16"},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"17", "bonus":"RocketBonus", "completeType":"2"}
	},
	"connections":{
		"(0, 0)-(1, 0)", "(1, 1)-(2, 0)", "(2, 1)-(3, 0)", "(3, 1)-(4, 0)", "(4, 1)-(5, 0)", "(5, 1)-(6, 0)", "(6, 1)-(7, 0)",
		"(7, 1)-(8, 0)", "(8, 1)-(9, 0)", "(1, 1)-(10, 0)", "(10, 1)-(11, 0)", "(11, 1)-(12, 0)", "(12, 1)-(13, 0)",
		"(13, 1)-(14, 0)", "(14, 1)-(15, 0)", "(15, 1)-(17, 0)", "(12, 1)-(16, 0)", "(16, 1)-(17, 0)"
	}
}
