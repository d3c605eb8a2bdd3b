{
	"type":"LevelScriptOrdered", "order":"2", "world":"Pearl Isles", "id":"isles2", "name":"Jelly Bay", "local":"1",
	"stars":{"type":"LevelStars", "1":"200", "2":"380", "3":"520"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"25"}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"6x7", "gamePlay":"LocalSwap", "physic":"Realistic", "seed":"202",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^ .^",
							".j .j .j .j .j .j",
							".J .J .J .J .J .J",
							"3  .  H  .  .  2 ",
							".  .b .B .  _  _ ",
							".  .  .  .  O  _ ",
							"=  =  .j .j .  . "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"},
						"j":{"ID":"Jelly", "layers":"1"},
						"J":{"ID":"Jelly", "layers":"2"},
						"3":{"ID":"Stone", "layers":"3"},
						"H":{"ID":"Grate", "layers":"1"},
						"2":{"ID":"Stone", "layers":"2"},
						"b":{"ID":"Biscuit", "layers":"1"},
						"B":{"ID":"Biscuit", "layers":"2"},
						"O":{"ID":"Boulder"},
						"=":{"ID":"Deck"}
					}
				},
				"extensions":{
					{"type":"ContentInfo", "ID":"ContentGoal", "colall":"1", "id":"Jelly"},
					{"type":"ContentInfo", "ID":"AllFieldBoosters"}
				}
			}
		},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"2", "bonus":"RocketBonus", "completeType":"0"}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)"}
}
